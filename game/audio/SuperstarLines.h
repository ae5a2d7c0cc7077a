#pragma once
// What the announcer says of each superstar: a few sentences with the name put in, and an event for each kind.
#include "engine/audio/Sound.h"

struct SuperstarLines {
    std::vector<std::string> start, win, upgrade;
    engine::Table<std::string> names; // by short name, as they are spoken
    FIELDS(start, win, upgrade, names)

    static const SuperstarLines& Get();
    static std::string StartOf(const std::string& shortName) { return Folder + shortName + "/Start"; }
    static std::string WinOf(const std::string& shortName) { return Folder + shortName + "/Win"; }
    static std::string UpgradeOf(const std::string& shortName) { return Folder + shortName + "/Upgrade"; }
    static std::string BankOf(const std::string& shortName) { return "Superstar " + shortName; }

    // Copies of the event `like` with other words and another bank.
    void AddEvents(engine::Table<engine::SoundEvent>& events, const engine::SoundEvent& like) const;

private:
    static inline const std::string Folder = "event:/Commentary Events/Superstars/";
};
