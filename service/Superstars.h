#pragma once
// What the rules know of superstars: the game's own files, and how strong each is at which level.
#include "game/progression/CharacterData.h"
#include "game/progression/SuperStarDetails.h"

namespace service {

class Superstars {
public:
    static const Superstars& Get();
    const NewMasterConfig::Stars* Find(std::string_view id) const { return m_files.FindCharacter(id); }
    SuperStarStats GetStats(const NewMasterConfig::Stars& edition, int quality, int training) const;
    SuperStarDetails MakeNew(const std::string& id) const; // as a player gets it

private:
    Superstars();
    CharacterData m_files;
    engine::Table<SuperStarStats> m_classes; // at the first level
};

} // namespace service
