/*
 * Keeps amounts of money, kits, keys, cases and stamina handed in by the caller, and writes them
 * beside what the player has at the moment of writing, as "name_then_now". Construction resets the
 * object, which seeds keys, cases and stamina with a zero entry for each listed kind, so they can
 * be reported even if nothing is handed in. Items are then routed to their lists by currency type.
 * The getters read the live managers, so the second number depends on when they run, not on when
 * the items were set.
 */
#include "Values.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/backend/BackendDataManager.h"
#include "game/economy/cases/RaceChestManager.h"
#include "game/progression/GameItemCategory.h"
#include "game/progression/StaminaDataManager.h"
#include "game/records/RewardItem.h"
#include "game/shell/Utilities.h"

#include <algorithm>

namespace {

// Merges by id: a seeded entry with 0 units that is given 3 and then 2 ends up with 5. An id that
// isn't listed yet is appended.
void Add(std::vector<GameItem>& list, const GameItem& item) {
    const auto found = std::ranges::find(list, item.id, &GameItem::id);
    if (found == list.end()) list.push_back(item);
    else found->units += item.units;
}

// The member pointer picks which id of a chest is listed, so one loop serves both cases and their
// keys. Chests without that id are skipped, and without a manager the list is empty.
std::vector<GameItem> ListChests(std::string Chest::* id) {
    std::vector<GameItem> list;
    if (!RaceChestManager::Instance) return list;
    for (const Chest& chest : RaceChestManager::Instance->GetAllChests())
        if (!(chest.*id).empty()) list.push_back({chest.*id, 0});
    return list;
}

std::string ThenAndNow(const std::string& name, int then, int now) {
    return name + '_' + std::to_string(then) + '_' + std::to_string(now);
}

// The present amount is asked for by id during writing: 5 units stored and 8 held now give
// "id_5_8".
std::string WriteList(const std::vector<GameItem>& list) {
    std::string text;
    for (const auto& [id, units] : list) AppendPart(text, ThenAndNow(id, units, BackendDataManager::GetCurrency(id)));
    return text;
}

} // namespace

AnalyticsCommonData::AnalyticsCommonData() { Reset(); }
// The delegated constructor runs first, so the seeded entries exist before the rewards are merged
// into them.
AnalyticsCommonData::AnalyticsCommonData(const RewardItem& a_rewards) : AnalyticsCommonData() {
    SetGenericItems(a_rewards);
}

void AnalyticsCommonData::Reset() {
    // The ids are set along with the zeros because the present balance is later looked up by them.
    m_coinTypes = {"COIN", 0};
    m_gemsTypes = {"GEMS", 0};
    for (auto* list : {&m_enhancerKits, &m_trainingKits, &m_abilityMetals}) list->clear();
    BuildRaceCaseData();
    BuildRaceKeys();
    BuildStamina();
}

void AnalyticsCommonData::BuildRaceCaseData() { m_raceCaseData = ListChests(&Chest::chest_id); }
void AnalyticsCommonData::BuildRaceKeys() { m_raceKeys = ListChests(&Chest::key_id); }
void AnalyticsCommonData::BuildStamina() {
    // Entries are appended below, so a second Reset would double them without this. The two
    // methods above replace their whole list instead.
    m_stamina.clear();
    for (const StaminaData& pack : StaminaDataManager::Instance().GetStaminaCollection())
        m_stamina.push_back({pack.m_item_code, 0});
}

void AnalyticsCommonData::SetCoins(int a_units) { m_coinTypes.units = a_units; }
void AnalyticsCommonData::SetGems(int a_units) { m_gemsTypes.units = a_units; }

void AnalyticsCommonData::SetGenericItems(const RewardItem& a_rewards) {
    for (const ItemList* list : {&a_rewards.currency, &a_rewards.inventory, &a_rewards.lootbox})
        SetGenericItems(Items(*list));
}

void AnalyticsCommonData::SetGenericItems(const std::vector<GameItem>& a_itemList) {
    for (const GameItem& item : a_itemList) SetGenericItems(item);
}

// Coins and gems replace the stored entry, so the last one counts: 100 and then 50 leaves 50. Kits
// and metals are appended, and a repeated id gives two entries. Keys and cases are merged by id.
// An id with none of these types is tried as a stamina pack.
void AnalyticsCommonData::SetGenericItems(const GameItem& a_item) {
    switch (Utilities::GetCurrencyBasicTypes(a_item.id)) {
    case CurrencyBasicType::Coin: m_coinTypes = a_item; break;
    case CurrencyBasicType::Gems: m_gemsTypes = a_item; break;
    case CurrencyBasicType::Enhancers: m_enhancerKits.push_back(a_item); break;
    case CurrencyBasicType::Training: m_trainingKits.push_back(a_item); break;
    case CurrencyBasicType::Upgrade_Metals: m_abilityMetals.push_back(a_item); break;
    case CurrencyBasicType::Race_Keys: SetRaceKeys(a_item); break;
    case CurrencyBasicType::RaceCase: SetRaceCaseData(a_item); break;
    default: SetInventoryItem(a_item);
    }
}

void AnalyticsCommonData::SetRaceKeys(const GameItem& a_item) { Add(m_raceKeys, a_item); }
void AnalyticsCommonData::SetRaceCaseData(const GameItem& a_item) { Add(m_raceCaseData, a_item); }
void AnalyticsCommonData::SetStamina(const GameItem& a_item) { Add(m_stamina, a_item); }

// Items of other categories are dropped. The stamina list is keyed by m_item_code, so the pack is
// looked up by the item's id to get that code; an id without a pack adds nothing.
void AnalyticsCommonData::SetInventoryItem(const GameItem& a_item) {
    if (GameItemCategory::Instance().GetItemCategoryType(a_item.id) != GameItemCategory::STAMINA_PACK) return;
    if (const StaminaData* pack = StaminaDataManager::Instance().GetStaminaData_ById(a_item.id))
        SetStamina({pack->m_item_code, a_item.units});
}

std::string AnalyticsCommonData::GetEnhancerData() const { return WriteList(m_enhancerKits); }
std::string AnalyticsCommonData::GetTrainingData() const { return WriteList(m_trainingKits); }
std::string AnalyticsCommonData::GetAbilityData() const { return WriteList(m_abilityMetals); }
std::string AnalyticsCommonData::GetRaceKeys() const { return WriteList(m_raceKeys); }

// Written with the chest's name instead of its id, and with a count from the chest itself instead
// of a currency balance. An id whose chest can't be found is left out.
std::string AnalyticsCommonData::GetRacecaseData() const {
    std::string text;
    for (const auto& [id, units] : m_raceCaseData)
        if (const Chest* chest = RaceChestManager::Instance ? RaceChestManager::Instance->GetChestByID(id) : nullptr)
            AppendPart(text, ThenAndNow(chest->chestName, units, chest->CountWaiting(true)));
    return text;
}

std::string AnalyticsCommonData::GetStamina() const {
    std::string text;
    for (const auto& [code, units] : m_stamina) {
        // A code without a pack still gets its entry, with 0 as the present amount.
        const StaminaData* pack = StaminaDataManager::Instance().GetStaminaData_ByCode(code);
        AppendPart(text, ThenAndNow(code, units, pack ? pack->m_units : 0));
    }
    return text;
}

std::string AnalyticsCommonData::GetCampaignEnergy() const {
    const auto& data = BackendDataManager::instance;
    return Pair(m_campaignEnergy, data ? data->playerProfileData.data.energy.energy : 0);
}
