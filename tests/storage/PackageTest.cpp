// A package may be damaged or forged: reading it returns exactly what was packed, or fails.
#include "engine/storage/Package.h"
#include "tests/TestFolder.h"

#include <gtest/gtest.h>

#include <random>
#include <set>
#include <sstream>

using namespace engine;

namespace {

const std::string File = TestFolder("content/bundles/coast.1"); // made by tools/pack

Package Open(const std::string& bytes) { return Package(std::make_unique<std::istringstream>(bytes)); }

std::map<std::string, std::string> ReadAll(const Package& package) {
    std::map<std::string, std::string> files;
    for (const auto& [name, entry] : package.GetEntries())
        if (const auto bytes = package.Read(name)) files[name] = *bytes;
    return files;
}

// Reads a changed package; empty if it is refused.
std::map<std::string, std::string> ReadChanged(const std::string& bytes) {
    try {
        return ReadAll(Open(bytes));
    } catch (const std::runtime_error&) {
        return {};
    }
}

} // namespace

TEST(PackageTest, GivesWhatWasPacked) {
    const Package package(File);
    const auto files = ReadAll(package);
    ASSERT_EQ(files.size(), 5u);
    EXPECT_TRUE(files.at("card.xml").starts_with("<Object name=\"Card\">"));
    EXPECT_TRUE(files.at("set/two.png").starts_with("\x89PNG"));
    EXPECT_FALSE(package.Read("set"));
    EXPECT_THROW(Package(File + "x"), std::runtime_error);
    EXPECT_THROW(Package(TestFolder("")), std::runtime_error);
}

TEST(PackageTest, GivesNothingElseWhateverHappensToIt) {
    const std::string good = ReadFile(File);
    std::set<std::string> contents;
    for (const auto& [name, bytes] : ReadAll(Open(good))) contents.insert(bytes);
    const auto check = [&](const std::string& bytes) {
        for (const auto& [name, file] : ReadChanged(bytes)) {
            EXPECT_TRUE(contents.contains(file)) << name;
            EXPECT_TRUE(IsPlainPath(name)) << name;
        }
    };
    for (std::size_t size = 0; size < good.size(); ++size) EXPECT_TRUE(ReadChanged(good.substr(0, size)).empty());
    for (std::size_t at = 0; at < good.size(); ++at)
        for (const char byte : {'\0', '\x01', '.', '/', '\x7F', '\xFF'}) {
            std::string changed = good;
            changed[at] = byte;
            check(changed);
        }
    std::mt19937 dice(1);
    for (int i = 0; i < 20'000; ++i) {
        std::string changed = good;
        const auto table = good.size() - 350; // where most can go wrong
        for (int k = 0; k < 4; ++k) changed[table + dice() % 350] = static_cast<char>(dice());
        check(changed);
    }
}

TEST(PackageTest, RefusesWhatIsMadeToDoHarm) {
    const std::string good = ReadFile(File);
    const auto replace = [&good](std::string_view what, std::string_view with) {
        std::string bytes = good;
        for (std::size_t at = 0; (at = bytes.find(what, at)) != bytes.npos; at += with.size())
            bytes.replace(at, what.size(), with);
        return bytes;
    };
    EXPECT_THROW(Open(replace("set/one.png", "../../x.png")), std::runtime_error);
    EXPECT_THROW(Open(replace("set/one.png", "/etc/passwd")), std::runtime_error);
    EXPECT_THROW(Open(replace("set/one.png", "set/two.png")), std::runtime_error);
    std::string huge = good;
    const std::size_t row = good.find("PK\x01\x02");
    huge[row + 26] = 1; // 64 kB more than it has
    EXPECT_THROW(Open(huge), std::runtime_error);
}
