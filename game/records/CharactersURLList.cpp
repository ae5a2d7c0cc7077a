#include "CharactersURLList.h"

#include <algorithm>

void NewMasterConfig::CharacterUrlList::CompareLocalData(const std::vector<CharactersURLList>& a_data) {
    for (const CharactersURLList& fresh : a_data) {
        const auto held = std::ranges::find(CHARACTER_DATA_LIST, fresh.file_name, &CharactersURLList::file_name);
        if (held == CHARACTER_DATA_LIST.end()) {
            CHARACTER_DATA_LIST.push_back(fresh);
            CHARACTER_DATA_LIST.back().m_shouldDownload = true;
            continue;
        }
        held->m_shouldDownload = held->version != fresh.version;
        held->name = fresh.name;
        held->version = fresh.version;
    }
}
