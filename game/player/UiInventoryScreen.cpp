#include "UiInventoryScreen.h"

#include "InventoryItemRaceCase.h"
#include "engine/core/Template.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "game/backend/BackendDataManager.h"
#include "game/economy/cases/RaceChestManager.h"
#include "game/progression/StaminaDataManager.h"

using namespace engine;

REGISTER_COMPONENT(UiInventoryScreen)

namespace {

using Holdings = std::vector<InventryItem::Holding>;

VirtualCurrencyData& Wallet() { return BackendDataManager::instance->playerProfileData.data.wallet; }

template <eCurrencyTypes Type>
bool HasNewCurrency() {
    static constexpr eCurrencyTypes types[] = {Type};
    return Wallet().ValidateBadgeInfo(types);
}
template <eCurrencyTypes Type>
void ForgetNewCurrency() {
    static constexpr eCurrencyTypes types[] = {Type};
    Wallet().RemoveBadge(types);
}
template <ItemList (VirtualCurrencyData::*Get)() const>
Holdings ListCurrency() {
    Holdings list;
    const ItemList held = (Wallet().*Get)();
    for (const GameItem& item : Items(held))
        list.push_back({item.id, TextureTypes::Currency, item.id, item.units, Wallet().ValidateBadgeInfo(item.id)});
    return list;
}

bool HasNewCases() {
    const auto& chests = RaceChestManager::Instance;
    return chests && chests->ValidateBadgeInfo();
}
void ForgetNewCases() {
    if (const auto& chests = RaceChestManager::Instance) chests->ClearAllBadges();
    ForgetNewCurrency<eCurrencyTypes::RACE_KEYS>();
}
Holdings ListCases() {
    Holdings list;
    if (const auto& chests = RaceChestManager::Instance)
        for (const Chest& chest : chests->GetAllChests())
            if (!chest.rewardChests.empty())
                list.push_back({chest.chest_id, TextureTypes::Lootbox, chest.chestName,
                                static_cast<int>(chest.rewardChests.size()), chests->IsNew(chest)});
    return list;
}

bool HasNewPacks() { return StaminaDataManager::Instance().ValidateBadgeInfo(); }
void ForgetNewPacks() { StaminaDataManager::Instance().ClearAllBadges(); }
Holdings ListPacks() {
    Holdings list;
    for (const StaminaData& pack : StaminaDataManager::Instance().GetStaminaCollection())
        list.push_back({pack.m_pack_id, TextureTypes::Inventory, pack.m_item_code, pack.m_units, pack.ValidateBadge()});
    return list;
}

struct Tab {
    const char* button;      // what analytics call it: a text's key or a plain name
    const char* description; // a text's key
    Holdings (*list)();
    bool (*hasNew)();
    void (*forgetNew)();
};
constexpr Tab Tabs[] = {
    {"INVENTORY_SCREEN_TITLE_RACE_CASES", "INVENTORY_SCREEN_TAB_RACECASES_DES", &ListCases, &HasNewCases,
     &ForgetNewCases},
    {"Stamina Pack", "INVENTORY_SCREEN_TAB_STAMINAPACKS_DES", &ListPacks, &HasNewPacks, &ForgetNewPacks},
    {"INVENTORY_SCREEN_TITLE_TRAINING_PACKS", "INVENTORY_SCREEN_TAB_TRAININGPACKS_DES",
     &ListCurrency<&VirtualCurrencyData::GetAllTrainingCards>, &HasNewCurrency<eCurrencyTypes::TRAINING_CARDS>,
     &ForgetNewCurrency<eCurrencyTypes::TRAINING_CARDS>},
    {"INVENTORY_SCREEN_TITLE_ENHANCERS", "INVENTORY_SCREEN_TAB_ENHANCERS_DES",
     &ListCurrency<&VirtualCurrencyData::GetAllEnHancers>, &HasNewCurrency<eCurrencyTypes::ENHANCERS>,
     &ForgetNewCurrency<eCurrencyTypes::ENHANCERS>},
    {"Elements", "INVENTORY_SCREEN_TAB_ELEMENTS_DES", &ListCurrency<&VirtualCurrencyData::GetAllUpgradeMetals>,
     &HasNewCurrency<eCurrencyTypes::UPGRADE_METALS>, &ForgetNewCurrency<eCurrencyTypes::UPGRADE_METALS>},
};

} // namespace

void UiInventoryScreen::OnEnable() {
    const auto* wanted = std::any_cast<eInventoryTab>(&m_customData_1);
    const std::size_t tab = wanted && *wanted == eInventoryTab::Tab_StaminaPack ? 1 : 0;
    m_customData_1.reset();
    m_tabs.at(tab)->SetQuietly(true);
    OpenTab(tab);
}

void UiInventoryScreen::SelectTab(int tab) {
    ButtonClicked(Tabs[tab].button);
    OpenTab(static_cast<std::size_t>(tab));
}

void UiInventoryScreen::RefreshBadges() {
    for (std::size_t i = 0; i < std::size(Tabs); ++i) m_badges.at(i)->SetActive(Tabs[i].hasNew());
}

// Marks for new items are shown once more.
void UiInventoryScreen::OpenTab(std::size_t tab) {
    RefreshBadges();
    m_description->SetTerm(Tabs[tab].description);
    GetWorld().DestroyChildren(*m_grid);
    const Holdings list = Tabs[tab].list();
    const bool isCases = tab == 0;
    for (const auto& holding : list) {
        Object& tile =
            *GetWorld().Instantiate(FindTemplate(isCases ? "Prefabs/InventoryCase" : "Prefabs/InventoryItem"), m_grid);
        tile.m_name = holding.id;
        tile.Get<InventryItem>()->Set(holding);
        if (auto* chest = tile.Get<InventoryItemRaceCase>()) chest->chestAssigned = holding.id;
    }
    m_notAvailable->GetObject().SetActive(list.empty());
    m_notAvailable->SetTerm(isCases ? "INVENTORY_SCREEN_RACE_CASES_NOT_AVAILABLE" : "INVENTORY_EMPTY");
    m_lastCase->SetActive(isCases);
    Tabs[tab].forgetNew();
}
