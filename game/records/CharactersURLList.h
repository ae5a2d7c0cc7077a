#pragma once
// The list of all superstar files, and the game's own copy of it with their content.
#include "CharacterUpgrade.h"

namespace NewMasterConfig {

struct CharactersURLList {
    std::string name;
    std::string file_name;
    int version = 0;
    bool m_shouldDownload = false;
    bool m_containsLocalData = false;
    CharacterUpgrade m_individualCharacterData;
    FIELDS(name, file_name, version)
};

struct CharacterConfigData {
    std::vector<CharactersURLList> CHARACTERS;
    FIELDS(CHARACTERS)
};

using CharacterConfig = StaticFile<CharacterConfigData>;

struct CharacterUrlList {
    bool m_containsLocalData = false;
    std::vector<CharactersURLList> CHARACTER_DATA_LIST;

    // Takes in a newer list; entries that it lacks stay.
    void CompareLocalData(const std::vector<CharactersURLList>& a_data);
};

} // namespace NewMasterConfig
