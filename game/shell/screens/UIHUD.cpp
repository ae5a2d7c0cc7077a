#include "UIHUD.h"

#include "BackKeyHandler.h"
#include "ScreenController.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/backend/BackendDataManager.h"
#include "game/records/CampaignEnergy.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"

using namespace engine;

REGISTER_COMPONENT(UIHUD)

namespace {

constexpr double ShineSeconds = 1.8;

// What each state shows; a part without a value stays as it is.
struct Shown {
    bool back, profile, homeIcons;
    std::optional<bool> energy, home;
    bool title;
};

Shown LayoutOf(eHudStates state) {
    switch (state) {
    case eHudStates::HUD_FULL: return {true, true, true, false, false, false};
    case eHudStates::HUD_FULL_NO_BACK: return {false, true, true, false, false, false};
    case eHudStates::HUD_ONLY_STORE: return {false, false, false, false, false, false};
    case eHudStates::HUD_BACK_NAME_STORE: return {true, false, false, false, false, true};
    case eHudStates::HUD_BACK_NAME_CAMPAIGN_ENRGY_STORE: return {true, false, false, true, true, true};
    default: return {true, true, true, {}, {}, false};
    }
}

} // namespace

void UIHUD::OnCreate() { Instance = this; }

void UIHUD::OnEnable() {
    OnSetHudState.Hear(this, &UIHUD::SetHudState);
    OnSetHudClickStatus.Hear(this, &UIHUD::HandleClick);
    CampaignEnergy::OnCampaignEnergyUpdated.Hear(this, &UIHUD::UpdateDisplay);
    VirtualCurrencyData::OnCurrencyUpdated.Hear(this, &UIHUD::DataUpdated);
    PopupManager::OnAllPopUpsClosed.Hear(this, &UIHUD::OnWalletUpdate);
    DataUpdated();
}

void UIHUD::DataUpdated() {
    gemsText->SetText(Number(BackendDataManager::GetCurrency("GEMS"), "#,##0"));
    coinsText->SetText(Number(BackendDataManager::GetCurrency("COIN"), "#,##0"));
    UpdateDisplay();
}

void UIHUD::UpdateDisplay() {
    const auto& data = BackendDataManager::instance;
    enrgyText->SetText(std::to_string(data ? data->playerProfileData.data.energy.energy : 0));
}

void UIHUD::SetHudState(eHudStates state) {
    m_hud->SetActive(state != eHudStates::HUD_DISABLE);
    screenNameText->GetObject().SetActive(false);
    if (state != eHudStates::HUD_DISABLE) {
        const Shown shown = LayoutOf(state);
        m_backButton->SetActive(shown.back);
        m_playerProfile_league->SetActive(shown.profile);
        m_battelPass->SetActive(shown.profile);
        m_homeScreenIcon->SetActive(shown.homeIcons);
        if (shown.energy) m_EnrgyObject->SetActive(*shown.energy);
        if (shown.home) m_homeButton->SetActive(*shown.home);
        screenNameText->GetObject().SetActive(shown.title);
        const eScreens screen = SceneController::GetCurrentScreen();
        if (shown.title) screenNameText->SetTerm((screen == eScreens::None ? "" : ToName(screen)) + "_key");
        UpdateDisplay();
        if (shown.homeIcons) OnWalletUpdate();
    }
    if (!m_homeScreenIcon->IsActive()) return;
    int waiting = 0;
    OnAskedForInbox.Raise(waiting);
    SetInboxBadge(waiting);
}

void UIHUD::HandleClick(eHudClickStates state) {
    if (state == eHudClickStates::NONE || state == eHudClickStates::MAX) return;
    m_AllclickLockImage->SetActive(state == eHudClickStates::ALL_BUTTON_NO_CLICK);
    m_OnlyBackClickImage->SetActive(state == eHudClickStates::ONLY_BACK_BUTTON_CLICK);
    for (const auto& group : m_lockable) group->m_alpha = state == eHudClickStates::ALL_BUTTON_NO_CLICK ? 0.35f : 1;
}

void UIHUD::SetInboxBadge(int a_count) {
    totalUnReadAndUnClaimedItemsInInbox = a_count;
    m_inboxBadgeCountGO->SetActive(a_count > 0);
    m_inboxBadgeCountText->SetText(std::to_string(a_count));
}

void UIHUD::SetHudstate(eScreens a_screen, bool) { m_homeScreenIcon->SetActive(a_screen == eScreens::HomeScreen); }

// The first call only remembers the amounts.
void UIHUD::OnWalletUpdate() {
    EnableCoinVFX();
    CancelInvoke(&UIHUD::EnableCurrencyVFX);
    Invoke(&UIHUD::EnableCurrencyVFX, ShineSeconds);
}

void UIHUD::EnableCoinVFX() {
    const int coins = BackendDataManager::GetCurrency("COIN");
    if (m_currentCoins > 0 && coins > m_currentCoins) m_coinVFX->SetActive(true);
    m_currentCoins = coins;
}

void UIHUD::EnableCurrencyVFX() {
    const int gems = BackendDataManager::GetCurrency("GEMS");
    m_coinVFX->SetActive(false);
    if (m_currentCurrency > 0 && gems > m_currentCurrency) m_currencyVFX->SetActive(true);
    m_currentCurrency = gems;
    Invoke(&UIHUD::DisableCurrencyVFX, ShineSeconds);
}

void UIHUD::DisableCurrencyVFX() { m_currencyVFX->SetActive(false); }

void UIHUD::PlusButtonClicked_Cash() { ScreenController::Instance->ShowStore(eStoreTabs::Tab_Cash); }
void UIHUD::PlusButtonClicked_coins() { ScreenController::Instance->ShowStore(eStoreTabs::Tab_Coins); }

void UIHUD::GoToSettingsPopup() { PopupManager::Instance->ShowToClose(ePopupName::SettingPopup); }

void UIHUD::ShowInboxScreen() { SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::InboxScreen); }
void UIHUD::ShowdDailyRewardsScreen() {
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::DailyLoginRewardScreen);
}
void UIHUD::onClickBackButton() { BackKeyHandler::Instance->HandleBackKey(); }
void UIHUD::OnClickHomeButton() { SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::HomeScreen); }
