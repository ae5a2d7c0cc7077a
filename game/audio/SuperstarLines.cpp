/*
 * Reads the announcer's sentences at the first call of Get and makes three events for each name,
 * whose samples are "say: " lines with the name put in.
 */
#include "SuperstarLines.h"

#include "ReadSoundFile.h"
#include "engine/text/Text.h"

using namespace engine;

const SuperstarLines& SuperstarLines::Get() {
    static const auto lines = ReadSoundFile<SuperstarLines>("superstars.json");
    return lines;
}

void SuperstarLines::AddEvents(Table<SoundEvent>& events, const SoundEvent& like) const {
    for (const auto& [shortName, spoken] : names) {
        const auto add = [&, &spoken = spoken](const std::string& path, const std::string& bank,
                                               const std::vector<std::string>& lines) {
            // A path that is already in the table is overwritten.
            SoundEvent& event = events[path] = like;
            event.bank = bank;
            // The copy brings along the samples of `like`, which must not be heard here.
            event.samples.clear();
            for (const std::string& line : lines) event.samples.push_back("say: " + Format(line, {spoken}));
        };
        add(StartOf(shortName), BankOf(shortName), start);
        add(WinOf(shortName), BankOf(shortName), win);
        add(UpgradeOf(shortName), "Menu", upgrade); // the superstar screens
    }
}
