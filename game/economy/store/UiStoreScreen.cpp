/*
 * Fills the store screen with one row of cards for the chosen tab and keeps it up to date.
 * SwitchTab turns an eStoreTabs into a place in Shelves, and OpenShelf empties the row, shows what
 * is already known and then asks the server through Refresh. ShowCards adds, updates or removes
 * cards to match the market data, so it can run again at any time while the screen is open.
 * ShowSigns runs each second for what changes without a refresh.
 */
#include "UiStoreScreen.h"

#include "CampaignEnergyPopupItem.h"
#include "IAPManager.h"
#include "StoreItem.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Layouts.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/ozyx/NetworkVerifier.h"
#include "game/partners/ads/AdsManager.h"
#include "game/progression/ChallengeId.h"
#include "game/shell/popups/InsufficientPopup.h"
#include "game/shell/screens/MenuBGController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(UiStoreScreen)

namespace {

constexpr std::string_view EnergyTab = "KEY_CAMPAIGN_ENERGY";
constexpr std::string_view SuperstarTab = "KEY_SUPERSTARS";
constexpr std::string_view OffersTab = "KEY_COMBO_PACK";
constexpr std::string_view DailyTab = "KEY_DAILY_STORE";

// The place in this table is the number that OpenShelf takes and the index into m_tabs, so a shelf
// can only be moved together with its toggle.
constexpr StoreShelf Shelves[] = {
    {OffersTab, "orange", "Key_Generic_Reward_Resource_Title", "Key_Generic_Reward_Resource_Body",
     AdPlacements::Free_Cash},
    {DailyTab, "green", "Key_Generic_Reward_Daily_Title", "Key_Generic_Reward_Daily_Body", AdPlacements::Free_Coins},
    {SuperstarTab, "coral", "Key_Generic_Reward_SuperStar_Title", "Key_Generic_Reward_SuperStar_Body",
     AdPlacements::Store_Free_Stamina},
    {"KEY_RESOURCES", "teal", "Key_Generic_Reward_Resource_Title", "Key_Generic_Reward_Resource_Body",
     AdPlacements::Free_Cash},
    {EnergyTab, "teal", "", "", AdPlacements::Free_Energy},
    {"KEY_STASH_PACK", "pink", "Key_Generic_Reward_Resource_Title", "Key_Generic_Reward_Resource_Body",
     AdPlacements::Free_Cash},
    {"KEY_COINS", "gold", "Key_Generic_Reward_Coin_Title", "Key_Generic_Reward_Coin_Body", AdPlacements::Free_Coins}};

// Both are sold on the superstars' shelf.
constexpr StoreShelf Insignia{"KEY_INSIGNIA", "teal", "Key_Generic_Reward_Daily_Title", "Key_Generic_Reward_Daily_Body",
                              AdPlacements::Free_Cash};
constexpr StoreShelf StarPower{"KEY_STAMINA_PACKS", "violet", "Key_Generic_Reward_Stamina_Title",
                               "Key_Generic_Reward_Stamina_Body", AdPlacements::Store_Free_Stamina};

// Each name returned here has to be in Shelves, as OpenShelf reads the table without a check. None
// and Tab_StaminaPack both end at the superstars.
std::string_view FindMarket(eStoreTabs tab) {
    switch (tab) {
    case eStoreTabs::Tab_DailyStore: return DailyTab;
    case eStoreTabs::Tab_Resources: return "KEY_RESOURCES";
    case eStoreTabs::Tab_Cash: return "KEY_STASH_PACK";
    case eStoreTabs::Tab_Coins: return "KEY_COINS";
    case eStoreTabs::offersBtn: return OffersTab;
    default: return SuperstarTab;
    }
}

// Also the place of its tab.
int FindShelf(std::string_view market) {
    // A name that is not in the table would give 7, one past the last place. Insignia and
    // StarPower have no tab of their own and must not be looked up here.
    return static_cast<int>(std::ranges::find(Shelves, market, &StoreShelf::market) - std::begin(Shelves));
}

} // namespace

void UiStoreScreen::OnEnable() {
    // Null if there is no custom data or it has another type; the store then opens on the
    // superstars.
    const auto* wanted = std::any_cast<eStoreTabs>(&m_customData_1);
    SwitchTab(wanted ? *wanted : eStoreTabs::None);
    // Cleared so that the next opening does not land on the same tab by itself.
    m_customData_1.reset();
    IAPManager::OnPurchaseGranted.Hear(this, &UiStoreScreen::Refresh);
    InsufficientPopup::OnTabWanted.Hear(this, &UiStoreScreen::SwitchTab);
    OnMenuDeed.Raise(CHALLENGE_ID::VISIT_STORE_X_TIMES_IN_A_DAY);
    for (const char* ad : {"Store_Free_Stamina", "Free_Energy"})
        AnalyticsHandlerHelper::Ad_Screen_Details(ad, ToName(m_screenName));
    // Set only after SwitchTab above, since OpenShelf uses it to tell the opening of the screen
    // from a press by the player.
    m_isOpen = true;
    Invoke(&UiStoreScreen::ShowSigns, 1, 1);
}

void UiStoreScreen::OnDisable() {
    m_isOpen = false;
    CancelInvoke();
    MenuBGController::OnSetDefaultBG.Raise();
}

void UiStoreScreen::SwitchTab(eStoreTabs a_tab) {
    // Has to be set before OpenShelf, whose ShowCards reads it. A press on a tab goes straight to
    // OpenShelf and leaves it as it was.
    m_isForStarPower = a_tab == eStoreTabs::Tab_StaminaPack;
    OpenShelf(FindShelf(FindMarket(a_tab)));
}

void UiStoreScreen::OpenShelf(int shelf) {
    m_shelf = shelf;
    const std::string_view market = Shelves[shelf].market;
    // Opening the store on a tab counts as a press of it, but not on these two.
    if (m_isOpen || (market != SuperstarTab && market != OffersTab)) ButtonClicked(std::string(market));
    // Every toggle is set, not just the new one, because SwitchTab can change the shelf without a
    // press.
    for (std::size_t i = 0; i < m_tabs.size(); ++i) m_tabs[i]->SetQuietly(static_cast<int>(i) == shelf);
    while (m_cards->GetObject().GetChildCount() > 0) GetWorld().Destroy(&m_cards->GetObject().GetChild(0));
    m_cards->m_position.x = 1e6f; // the list begins at its left end
    m_list->SetEnabled(false);
    m_list->SetEnabled(true);
    // Cards from the data at hand come first, so the row is not blank while the server is asked.
    ShowCards();
    // Without a connection only those shelves say so that change from day to day.
    if (market == DailyTab || market == OffersTab || OzyX::NetworkVerifier::IsInternetAvailable()) Refresh({});
}

// Updates what is locked, and what is no longer on offer.
void UiStoreScreen::Refresh(const std::string&) {
    // The product's id is not needed, as the whole shelf is gone through again. The answer may
    // come after the player has changed tabs; ShowCards then works on the shelf that is open by
    // that time.
    IAPManager::Instance->GetUserMarketState(IfAlive(this, [this] { ShowCards(); }));
}

void UiStoreScreen::ShowCards() {
    std::vector<StoreShelf> shelves{Shelves[m_shelf]};
    if (shelves[0].market == SuperstarTab) shelves.insert(shelves.end(), {Insignia, StarPower});
    // Superstars, insignia, star power becomes star power, superstars, insignia. On the other tabs
    // there is one shelf, and turning it round changes nothing.
    if (m_isForStarPower)
        std::rotate(shelves.begin(), shelves.end() - 1, shelves.end()); // in sight of whoever came for it
    for (const StoreShelf& shelf : shelves) ShowCards(shelf);
    ShowSigns();
}

// Offers end, free coins are claimed and come again while the screen is shown.
void UiStoreScreen::ShowSigns() {
    m_empty->SetActive(m_cards->GetObject().GetChildCount() == 0);
    const Toggle& daily = *m_tabs[static_cast<std::size_t>(FindShelf(DailyTab))];
    // The daily tab needs a child named "Badge", which is used without a check.
    daily.GetObject().Find("Badge")->SetActive(IAPManager::Instance->HasFreeSlot());
}

// Cards that exist are updated, not replaced.
void UiStoreScreen::ShowCards(const StoreShelf& shelf) {
    const auto* tab = IAPManager::Instance->FindTab(shelf.market);
    if (!tab) return;
    int place = 0;
    for (const auto& slot : tab->tab_items) {
        // The slot's id is the card's name, which is how a later pass finds it. Ids must therefore
        // differ between all shelves that share the row.
        Object* card = m_cards->GetObject().Find(slot.slot_config.id);
        if (!slot.slot_config.enabled || !IsOffered(slot)) {
            if (card) GetWorld().Destroy(card);
            continue;
        }
        const bool isEnergy = shelf.market == EnergyTab;
        if (!card) {
            card = GetWorld().Instantiate(FindTemplate(isEnergy ? "Prefabs/StoreEnergyItem" : "Prefabs/StoreItem"),
                                          &m_cards->GetObject());
            card->m_name = slot.slot_config.id;
        }
        // Energy cards keep their component on the first child and take no place. For the others,
        // `place` counts only the cards on offer and starts at 0 on each shelf, so cards move up
        // when one before them goes.
        if (isEnergy) card->GetChild(0).Get<CampaignEnergyPopupItem>()->SetData(slot);
        else card->Get<StoreItem>()->SetValue(shelf, tab->tab_id, slot, place++);
    }
}
