/*
 * Picks one pack from the market's combo tab, shows it in a popup and sends the player to the
 * store's offers tab to buy it. HasPack tells a caller beforehand whether there is anything to
 * pick. OnEnable makes the choice and hands it to Show, which fills in the popup and starts
 * TimeCalculation once a second until OnDisable stops it. Whose turn it is lies in the preferences
 * and so outlasts a run.
 */
#include "StarterPackPopup.h"

#include "IAPManager.h"
#include "StoreItem.h"
#include "engine/core/Maths.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/ozyx/GameData.h"
#include "game/content/rewards/RewardList.h"
#include "game/content/rewards/RewardRow.h"
#include "game/shell/WaitTexts.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/screens/ScreenController.h"

using namespace engine;
using JsonMarketData::TabItem;

REGISTER_COMPONENT(StarterPackPopup)

namespace {

constexpr const char* LastShown = "StarterPackShown"; // 1 when the last showing was the starter pack's turn

bool IsStarter(const TabItem& slot) {
    return ParseInt(slot.starter_pack_days) > 0 && IAPManager::Instance->GetUserDay() > 0 &&
           GetOfferEnd(slot) > OzyX::GameData::ServerNow();
}
bool IsSpecial(const TabItem& slot) { return slot.pack_type == "SPECIAL_PACK"; }

// The result points into the tab's own list and is meant for use at once, not for keeping.
std::vector<const TabItem*> FindPacks(bool (*isWanted)(const TabItem&)) {
    std::vector<const TabItem*> packs;
    if (const auto* tab = IAPManager::Instance->FindTab("KEY_COMBO_PACK"))
        for (const TabItem& slot : tab->tab_items)
            if (isWanted(slot) && IsOffered(slot)) packs.push_back(&slot);
    return packs;
}

} // namespace

bool StarterPackPopup::HasPack() { return !FindPacks(&IsStarter).empty() || !FindPacks(&IsSpecial).empty(); }

void StarterPackPopup::OnEnable() {
    // A popup that is still in the stack keeps its pack: only the clock starts again, and no turn
    // is used up.
    if (PopupManager::Instance->IsPopupInStack(this)) return Invoke(&StarterPackPopup::TimeCalculation, 0, 1);
    const auto starters = FindPacks(&IsStarter), specials = FindPacks(&IsSpecial);
    const bool isStartersTurn = Preferences::Get().GetInt(LastShown) == 0;
    // The turn passes on whichever pack is shown. If 0 was kept, 1 is written and the starter pack
    // goes first; the next time 0 is written and a special one does. Either kind stands in when
    // the other is missing.
    Preferences::Get().SetInt(LastShown, isStartersTurn);
    if (!starters.empty() && (isStartersTurn || specials.empty())) Show(*starters.front());
    else if (!specials.empty())
        Show(*specials.at(static_cast<std::size_t>(Random::Range(0, static_cast<int>(specials.size())))));
}

void StarterPackPopup::Show(const TabItem& pack) {
    _TextTitle->SetTerm(pack.slot_config.name);
    _TextBody->SetTerm(pack.slot_config.description);
    m_price->SetText(IAPManager::Instance->GetPrice(pack.package_ids.android));
    m_content->Show(ListContent(pack.slot_config.items));
    m_packEndTime = GetOfferEnd(pack);
    // TimeCalculation closes the popup only while this clock is shown. A special pack without
    // starter days would count as ended since the day the player joined, and the hidden clock
    // keeps it open.
    m_timer->SetActive(IsStarter(pack));
    Invoke(&StarterPackPopup::TimeCalculation, 0, 1);
}

// At its end, the store no longer has the starter pack.
void StarterPackPopup::TimeCalculation() {
    const TimeSpan left = m_packEndTime - OzyX::GameData::ServerNow();
    m_limitedOfferText->SetText(WriteTimeLeft(left));
    if (m_timer->IsActive() && left <= TimeSpan()) PopupManager::Instance->Close(*this);
}

void StarterPackPopup::OnCloseButtonClick(int index) {
    ButtonClicked("BUTTON_CLOSE");
    ButtonPressInvoke(index);
}

void StarterPackPopup::OnClickBuyButton() {
    AnalyticsHandlerHelper::Button_Clicked("Buy");
    ButtonPressInvoke(0);
    ScreenController::Instance->ShowStore(eStoreTabs::offersBtn);
}
