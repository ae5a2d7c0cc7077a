/*
 * Passes word lists to ReadOptions as a command line would, then checks the parsed fields, the
 * errors for malformed values, and that the help text covers what the game's sources ask for.
 * Options with a field of their own are converted while reading, and other names are kept for Find
 * and Has. RefuseUnknownOptions then judges names and values against what the game knows.
 */
#include "engine/platform/Application.h"
#include "engine/storage/Files.h"
#include "game/OptionList.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <regex>
#include <stdexcept>

using namespace engine;

namespace {

Options Read(std::vector<std::string> words) {
    // The program name takes index 0, as in argv. It goes in before any pointer is taken, because
    // an insertion may move the strings.
    words.insert(words.begin(), "grindlap");
    std::vector<char*> pointers;
    for (std::string& word : words) pointers.push_back(word.data());
    return ReadOptions(static_cast<int>(pointers.size()), pointers.data());
}

TEST(OptionsTest, KnowsItsOwnAndKeepsTheGames) {
    const Options options = Read({"--race", "arena", "--headless", "--seconds", "2.5", "--ghost", "--seed", "7",
                                  "--size", "800x600", "--laps", "3"});
    EXPECT_TRUE(options.isHeadless);
    EXPECT_EQ(options.seconds, 2.5);
    EXPECT_EQ(options.seed, 7u);
    EXPECT_EQ(options.width, 800);
    EXPECT_EQ(options.height, 600);
    EXPECT_EQ(options.Find("race"), "arena");
    EXPECT_EQ(options.Find("laps"), "3");
    EXPECT_TRUE(options.Has("ghost"));
    // An option with its own field is not kept among the game's words as well.
    EXPECT_FALSE(options.Has("seconds"));
    EXPECT_EQ(options.Find("mode", "brawl"), "brawl");
}

TEST(OptionsTest, NamesWhatCannotBe) {
    const std::vector<std::vector<std::string>> wrong = {{"--seconds", "soon"},
                                                         {"--seconds", "-1"},
                                                         {"--seconds"},
                                                         {"--seed", "-3"},
                                                         {"--seed", "99999999999999999999999"},
                                                         {"--size", "800"},
                                                         {"--size", "0x0"},
                                                         {"race"},
                                                         {"--headless", "--picture", "a.png"}};
    for (const auto& words : wrong) {
        try {
            Read(words);
            ADD_FAILURE() << words[0] << " was taken";
        } catch (const std::runtime_error& error) {
            // The message must name the culprit by its first six characters, such as "--seco" for
            // "--seconds"; "race" is shorter and is looked for whole.
            EXPECT_NE(std::string(error.what()).find(words[0].substr(0, 6)), std::string::npos) << error.what();
        }
    }
}

TEST(OptionsTest, ListsAllThatTheGameAsksFor) {
    // Matches calls such as Option("laps") or options.Find("race") and captures the name. The raw
    // string needs its own delimiter, since the pattern itself contains a bracket followed by a
    // quote.
    const std::regex question(R"re((?:Option|[oO]ptions(?:\(\))?\.(?:Find|Has))\("([a-z-]+)")re");
    const std::string help = DescribeOptions();
    int count = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(GameFolder() + "game")) {
        if (file.path().extension() != ".cpp") continue;
        const std::string source = ReadFile(file.path().string());
        // The blank after the name keeps "--race" from being found inside "--racers". The
        // iterators point into source, which therefore has to outlive the loop.
        for (std::sregex_iterator found(source.begin(), source.end(), question), end; found != end; ++found, ++count)
            EXPECT_NE(help.find("--" + (*found)[1].str() + " "), help.npos)
                << file.path() << " asks for " << found->str();
    }
    // Without a lower bound, a wrong folder or a pattern that matches nothing would pass
    // unnoticed.
    EXPECT_GT(count, 30);
    EXPECT_THROW(RefuseUnknownOptions(Read({"--lpas", "3"})), std::runtime_error);
    EXPECT_THROW(RefuseUnknownOptions(Read({"--racers", "abc"})), std::runtime_error);
    EXPECT_THROW(RefuseUnknownOptions(Read({"--racers", "2.5"})), std::runtime_error);
    EXPECT_THROW(RefuseUnknownOptions(Read({"--racers", "99"})), std::runtime_error);
    EXPECT_THROW(RefuseUnknownOptions(Read({"--laps", "0"})), std::runtime_error);
    EXPECT_THROW(RefuseUnknownOptions(Read({"--screen", "StorScreen"})), std::runtime_error);
    EXPECT_THROW(RefuseUnknownOptions(Read({"--language", "7"})), std::runtime_error);
    // Good values must pass: an exception here would fail the test.
    RefuseUnknownOptions(Read({"--laps", "3", "--screen", "StoreScreen"}));
}

} // namespace
