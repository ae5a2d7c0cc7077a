#include "CurrencyDataManager.h"

#include "engine/core/Maths.h"
#include "engine/core/PerRun.h"

#include <algorithm>

CurrencyDataManager& CurrencyDataManager::Instance() { return engine::OfThisRun<CurrencyDataManager>(); }

void CurrencyDataManager::PopulateData(const ApiResponse::CurrencyData& a_data) {
    m_catalogue.clear();
    const auto add = [this](const std::vector<ApiResponse::GameItemIdJson>& list, eCurrencyTypes type) {
        for (const auto& entry : list) m_catalogue.push_back({entry.id, type});
    };
    add(a_data.enhancers, eCurrencyTypes::ENHANCERS);
    add(a_data.training_cards, eCurrencyTypes::TRAINING_CARDS);
    add(a_data.upgrade_metals, eCurrencyTypes::UPGRADE_METALS);
    for (const auto& entry : a_data.others) m_catalogue.push_back({entry.id, GetCurrencyType(entry.id)});
    add(a_data.race_keys, eCurrencyTypes::RACE_KEYS);
}

eCurrencyTypes CurrencyDataManager::GetCurrencyType(std::string_view a_id) {
    static constexpr std::pair<std::string_view, eCurrencyTypes> parts[] = {
        {"ENHANCER", eCurrencyTypes::ENHANCERS},   {"TRAINING", eCurrencyTypes::TRAINING_CARDS},
        {"METAL", eCurrencyTypes::UPGRADE_METALS}, {"GEMS", eCurrencyTypes::GEMS},
        {"COIN", eCurrencyTypes::COINS},           {"RACE_KEY", eCurrencyTypes::RACE_KEYS}};
    for (const auto& [part, type] : parts)
        if (a_id.find(part) != a_id.npos) return type;
    return eCurrencyTypes::NONE;
}

std::vector<GameItemId> CurrencyDataManager::GetCurrencyList(eCurrencyTypes a_type) const {
    std::vector<GameItemId> list;
    if (a_type == eCurrencyTypes::NONE) return list;
    std::ranges::copy_if(m_catalogue, std::back_inserter(list),
                         [a_type](const GameItemId& item) { return item.m_curencyTypes == a_type; });
    return list;
}

std::vector<GameItemId>
CurrencyDataManager::GetRandomCurrencyStructures(int a_maximum, const std::vector<eCurrencyTypes>& a_excluded) const {
    std::vector<GameItemId> picks;
    for (int type = 1; type < static_cast<int>(eCurrencyTypes::MAX); ++type) {
        if (std::ranges::count(a_excluded, static_cast<eCurrencyTypes>(type))) continue;
        const auto list = GetCurrencyList(static_cast<eCurrencyTypes>(type));
        const int size = static_cast<int>(list.size());
        for (int pick = 0; pick < std::min(size, a_maximum); ++pick)
            picks.push_back(list[static_cast<std::size_t>(engine::Random::Range(0, size))]);
    }
    return picks;
}

const GameItemId* CurrencyDataManager::GetCurrencyStructure(std::string_view a_id) const {
    const auto it = std::ranges::find(m_catalogue, a_id, &GameItemId::m_id);
    return it == m_catalogue.end() || GetCurrencyType(a_id) == eCurrencyTypes::NONE ? nullptr : &*it;
}
