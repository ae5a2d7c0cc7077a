#include "OptionList.h"

#include "engine/platform/Application.h"
#include "engine/text/Localisation.h"
#include "engine/text/Text.h"
#include "game/shell/popups/ePopupName.h"
#include "game/shell/scenes/eScenes.h"
#include "game/shell/screens/eScreens.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace {

struct Row {
    const char *name, *value, *about; // a row without a name is a headline
    int least = 0, most = 0;          // the range of a number; without one both are 0
};
constexpr Row Rows[] = {
    {"", "", "Racing"},
    {"race", "TRACK", "straight into a race: arena, desert_day, desert_mines, desert_night, or one of the story"},
    {"mode", "MODE", "its rules: racing_brawl, rapture_rampage, vaultrun, lastmanstanding"},
    {"racers", "N", "how many ride", 1, 8},
    {"riders", "NAMES", "who they are, the player first, such as quorin_v,tamire"},
    {"laps", "N", "how far", 1, 99},
    {"time", "SECONDS", "how long, where a race has a limit"},
    {"power", "PERCENT", "the player's strength"},
    {"difficulty", "N", "of the opponents", 0, 5},
    {"trained", "yes", "in a race of the story: as strong as the others"},
    {"pickups", "ID", "what lies on the track"},
    {"obstacles", "ID", "what stands there"},
    {"traffic", "ID", "who drives there"},
    {"autopilot", "on", "rides for you; also beginner, good, expert, idle, off"},
    {"", "", "Running"},
    {"tutorial", "yes", "shows it again; race or a save point from 1 to 8 begin there, no goes past it"},
    {"data", "DIR", "another folder for the player's files"},
    {"pre-registered", "yes", "gives what players get who signed up before the game was out"},
    {"server", "URL", "another server than the game's own"},
    {"size", "WxH", "of the window"},
    {"language", "NAME", "English, Spanish, French or German"},
    {"quality", "N", "how much the picture shows", 0, 5},
    {"headless", "", "no window, no sound"},
    {"as-fast-as-possible", "", "game time does not follow the clock"},
    {"pictures", "N", "a second of game time, with --as-fast-as-possible"},
    {"seed", "N", "the same run again"},
    {"seconds", "N", "ends after so much game time"},
    {"picture", "FILE", "what the window shows at the end"},
    {"", "", "Looking at parts: see game/devtools/"},
    {"bench", "TOOL",
     "the developers' bench, not with --server: draw a circle to open it, or name Frames, Log, Fights, Quality, "
     "Options"},
    {"scene", "NAME", "one scene alone: Workshop, FightStage, RiderSheet, ParseUtility and others"},
    {"screen", "NAME", "one screen, shown anew whenever its layout is saved"},
    {"goto", "SCENE", "another scene, from the home screen"},
    {"popup", "NAME", "with --title and --text"},
    {"title", "TEXT", ""},
    {"text", "TEXT", ""},
    {"toast", "TEXT", "a short message"},
    {"press", "NAMES", "presses buttons, waits and takes pictures"},
    {"film", "DIR", "a picture every --step seconds, --from a moment on"},
    {"step", "SECONDS", ""},
    {"from", "SECONDS", ""},
    {"steps", "OLD,NEW", "with PramotionDemotionScreen: between which leagues"},
    {"case", "ID", "with LootCaseOpenScreen: a case that nobody has won"},
    {"moments", "NAMES", "of a race, with --frames, --wait, --shots and --feedback"},
    {"frames", "DIR", "where the pictures go"},
    {"wait", "SECONDS", ""},
    {"shots", "N", ""},
    {"feedback", "off", ""},
    {"act", "MOVES", "on the FightStage, with --attacker, --victim, --left, --view and --every"},
    {"attacker", "NAME", ""},
    {"victim", "NAME", ""},
    {"left", "yes", ""},
    {"view", "NAME", ""},
    {"every", "N", ""},
    {"sheet", "FILE", "of the RiderSheet, with --view and --who"},
    {"who", "NAMES", ""},
};
constexpr std::string_view Numbers[] = {"N", "SECONDS", "PERCENT"}; // N is a whole one

std::string RangeOf(const Row& row) { return "from " + std::to_string(row.least) + " to " + std::to_string(row.most); }

// A misspelt one would quietly change nothing.
template <engine::NamedEnum T>
void RefuseMisspelt(const engine::Options& given, const std::string& option) {
    const std::string name = given.Find(option);
    const auto& names = engine::NamesOf<T>();
    if (!name.empty() && std::ranges::find(names, name, &std::pair<std::string, int>::first) == names.end())
        throw std::runtime_error("--" + option + " knows no \"" + name + "\".");
}

} // namespace

std::string DescribeOptions() {
    constexpr std::size_t Column = 28;
    std::string help = "Grindlap: fighters on motorbikes race and brawl. Without options the game starts.\n";
    for (const Row& row : Rows) {
        std::string line = *row.name ? "  --" + std::string(row.name) + " " + row.value : "\n" + std::string(row.about);
        if (*row.name && *row.about) line.resize(std::max(Column, line.size() + 1), ' '), line += row.about;
        if (row.most) line += ", " + RangeOf(row);
        help += line + "\n";
    }
    return help;
}

void RefuseUnknownOptions(const engine::Options& given) {
    for (const auto& [name, value] : given.others) {
        const Row* row = std::ranges::find(Rows, name, &Row::name);
        if (row == std::end(Rows))
            throw std::runtime_error("There is no option --" + name + ". --help lists them all.");
        const bool isNumber = std::ranges::count(Numbers, std::string_view(row->value)) > 0;
        if (isNumber && engine::ParseFloat(value, -1) < 0)
            throw std::runtime_error("--" + name + " wants a number, not \"" + value + "\".");
        const float number = engine::ParseFloat(value, 0);
        if (std::string_view(row->value) == "N" && number != std::floor(number))
            throw std::runtime_error("--" + name + " wants a whole number, not " + value + ".");
        if (row->most && (number < static_cast<float>(row->least) || number > static_cast<float>(row->most)))
            throw std::runtime_error("--" + name + " goes " + RangeOf(*row) + ", not to " + value + ".");
    }
    RefuseMisspelt<engine::Language>(given, "language");
    RefuseMisspelt<eScreens>(given, "screen");
    RefuseMisspelt<ePopupName>(given, "popup");
    RefuseMisspelt<eScenes>(given, "goto");
}
