#pragma once
// The menu's top bar. Each screen's layout file says which parts of it are shown.
#include "eHudStates.h"
#include "eScreens.h"
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Group;
class Label;
} // namespace engine

class UIHUD : public engine::Component {
public:
    static inline engine::Ref<UIHUD> Instance;
    static inline engine::Event<eHudStates> OnSetHudState;
    static inline engine::Event<eHudClickStates> OnSetHudClickStatus; // the tutorial locks buttons
    static inline engine::Event<int&> OnAskedForInbox;                // the inbox sets the number of its messages

    engine::Ref<engine::Label> coinsText, gemsText, enrgyText, screenNameText;
    engine::Ref<engine::Object> m_hud, m_backButton, m_homeButton;
    engine::Ref<engine::Object> m_playerProfile_league, m_battelPass, m_homeScreenIcon, m_EnrgyObject;
    engine::Ref<engine::Object> m_AllclickLockImage, m_OnlyBackClickImage;
    std::vector<engine::Ref<engine::Group>> m_lockable; // fade while all is locked
    engine::Ref<engine::Label> m_inboxBadgeCountText;
    engine::Ref<engine::Object> m_inboxBadgeCountGO;
    engine::Ref<engine::Object> m_coinVFX, m_currencyVFX; // shine when the wallet has grown
    FIELDS(coinsText, gemsText, enrgyText, screenNameText, m_hud, m_backButton, m_homeButton, m_playerProfile_league,
           m_battelPass, m_homeScreenIcon, m_EnrgyObject, m_AllclickLockImage, m_OnlyBackClickImage, m_lockable,
           m_inboxBadgeCountText, m_inboxBadgeCountGO, m_coinVFX, m_currencyVFX)
    HANDLERS(PlusButtonClicked_Cash, PlusButtonClicked_coins, GoToSettingsPopup, ShowInboxScreen,
             ShowdDailyRewardsScreen, onClickBackButton, OnClickHomeButton)

    void SetHudState(eHudStates state);
    void HandleClick(eHudClickStates state);
    void SetInboxBadge(int a_count); // the number of waiting messages
    void SetHudstate(eScreens a_screen, bool a_isEnabled);

    void PlusButtonClicked_Cash();
    void PlusButtonClicked_coins();
    void GoToSettingsPopup();
    void ShowInboxScreen();
    void ShowdDailyRewardsScreen();
    void onClickBackButton();
    void OnClickHomeButton();

    void OnCreate() override;
    void OnEnable() override;

private:
    void DataUpdated();
    void UpdateDisplay();
    void OnWalletUpdate();
    void EnableCoinVFX();
    void EnableCurrencyVFX();
    void DisableCurrencyVFX();

    int m_currentCurrency = 0, m_currentCoins = 0; // at the last update
    int totalUnReadAndUnClaimedItemsInInbox = 0;
};
