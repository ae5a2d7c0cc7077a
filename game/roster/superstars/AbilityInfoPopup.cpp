/*
 * Adds the price of the next level to the popup and buys it. ShowUpgrade, reached through Init,
 * shows the metals and coins and keeps them for AbilityUpgrade, which sends the request and blocks
 * the button through m_isWaiting. The reply is applied whatever has become of the popup; only the
 * steps that touch the popup depend on its being alive. A refusal, or a success that the popup no
 * longer waits for, fills it anew through Init.
 */
#include "AbilityInfoPopup.h"

#include "AbilityInfoPopupItem.h"
#include "ApplyUpgrade.h"
#include "FindRequest.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/OzyXManager.h"
#include "game/progression/ChallengeId.h"
#include "game/progression/CharacterManager.h"
#include "game/records/DataUpdatedResponse.h"
#include "game/shell/GameManager.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/screens/ScreenController.h"
#include "game/tutorial/FTUEManager.h"

using namespace engine;

REGISTER_COMPONENT(AbilityInfoPopup)

void AbilityInfoPopup::OnEnable() {
    // After this, the reply to an earlier request only refreshes the popup and does not lead to
    // the level-up screen.
    m_isWaiting = false;
    AnalyticsHandlerHelper::Upgrade_Screen_Details("AbilityInfoMaxLevelPopup");
}

void AbilityInfoPopup::ShowUpgrade(const MyAbility& ability) {
    const bool isMaxed = IsMaxed(ability);
    m_ElementRequired->SetActive(!isMaxed);
    upgradeButton->GetObject().SetActive(!isMaxed);
    m_MaxLevelReachedTxt->GetObject().SetActive(isMaxed);
    // If neither holds, it is only the present quality that keeps a maxed ability from rising, and
    // the other text is shown.
    const bool isAtItsEnd = !ability.m_nextGameLevel || mySuperStar->m_quality_level >= mySuperStar->m_max_quality;
    m_MaxLevelReachedTxt->SetTerm(isAtItsEnd ? "key_reached_max_training_msg" : "MAX_LEVEL_REACHED");
    if (isMaxed) return;
    // IsMaxed is true when there is no next level, so the pointer is set from here on.
    const GameAbilityLevel& next = *ability.m_nextGameLevel;
    const auto& metals =
        CharacterManager::Instance().GetSuperStarGroup(mySuperStar->m_characterShortName)->m_allowedAbilityMetals;
    // In the order of m_AbilityMetalItems and of the group's metals. The loop uses the index of
    // the items here, so the layout may have three of them at most.
    const int needed[] = {next.m_common_metals, next.m_class_metals, next.m_superstar_metals};
    m_isFilled = true;
    m_metals.clear();
    for (std::size_t i = 0; i < m_AbilityMetalItems.size(); ++i) {
        AbilityInfoPopupItem& item = *m_AbilityMetalItems[i];
        const bool isNeeded = needed[i] > 0 && i < metals.size();
        // Metals with a need of 0 are listed too, though their items are hidden.
        if (i < metals.size()) m_metals.push_back({metals[i], needed[i]});
        item.GetObject().SetActive(isNeeded);
        // The &= calls Init even after a metal has fallen short, so each needed item is still
        // filled in. With && the later ones would keep their old contents.
        if (isNeeded)
            m_isFilled &= item.Init(metals[i], needed[i], [this](const std::string& metal) { FindBtnClicked(metal); });
    }
    m_cost = next.m_coin_cost;
    coinsRequiredText->SetText(Number(m_cost, "#,##0"));
    // Missing coins change only the colour. The button stays usable, and pressing it leads to the
    // offer for missing coins in AbilityUpgrade.
    coinsRequiredText->m_colour =
        BackendDataManager::GetCurrency("COIN") < m_cost ? m_lowCurrencyColor : m_highCurrencyColor;
    upgradeButton->SetInteractable(m_isFilled && !m_isWaiting);
}

void AbilityInfoPopup::AbilityUpgrade() {
    if (BackendDataManager::GetCurrency("COIN") < m_cost) {
        ButtonPressInvoke(1);
        return GameManager::instance->ShowInsufficientCoin(m_cost);
    }
    // The reply works with this copy of the price, since m_cost and m_metals change when the popup
    // shows another ability meanwhile.
    AnalyticsCommonData spent;
    spent.SetCoins(m_cost);
    spent.m_abilityMetals = m_metals;
    m_isWaiting = true;
    upgradeButton->SetInteractable(false);
    // The metals are spent even if the popup has been closed meanwhile.
    const auto done = [star = mySuperStar, ability = m_abilityId, spent,
                       show = IfAlive(this, [this, star = mySuperStar, ability = m_abilityId] {
                           // The superstar and the ability are those of the request, which may
                           // differ from what the popup shows by now.
                           OnUpgradeSuccess(*star, ability);
                       })](const ApiResponse::DataUpdatedResponse& changed) mutable {
        // Comes before the reports, so that they read the superstar after the change is applied.
        ApplyUpgrade(*star, changed);
        AnalyticsHandlerHelper::Ability_Upgrade(*star, star->GetMyAbility(ability), &spent);
        AnalyticsHandlerHelper::Spent_Inventory_Item("Ability Upgrade", &spent);
        OnMenuDeed.Raise(CHALLENGE_ID::UPGRADE_AN_ABILITY_OF_ANY_SUPERSTAR);
        if (FTUEManager::IsPointingTheWay())
            FTUEManager::Instance->PassStage(FTUEManager::eSavePoints::FTUE_MAIN_MENU_CHARECTER_ABILITY_UPGRADE);
        show();
    };
    const auto refused = [this](int) {
        // Must be cleared before Init, because ShowUpgrade keeps the button blocked while a
        // request is awaited.
        m_isWaiting = false;
        Init(mySuperStar, m_abilityId); // another game may have spent the metals
    };
    // Only the refusal is wrapped whole, as it does nothing but refresh the popup; the success
    // wraps just its last step.
    OzyXManager::instance->UpgradeAbility(done, IfAlive(this, refused), mySuperStar->m_characterId, m_abilityId);
}

void AbilityInfoPopup::OnUpgradeSuccess(const MySuperStar& star, const std::string& ability) {
    if (!PopupManager::Instance->IsPopupInStack(this)) return; // it was closed meanwhile
    const bool isShown = &star == mySuperStar.get() && ability == m_abilityId;
    const bool isAwaited = isShown && m_isWaiting && GetObject().IsActive();
    // A reply about another superstar or ability leaves the wait alone, since that may belong to a
    // newer request.
    if (isShown) m_isWaiting = false;
    if (!isAwaited) return Init(mySuperStar, m_abilityId); // opened again or covered: it shows the old level
    PopupManager::Instance->Hide();
    ScreenController::Instance->ShowScreen(eScreens::SuperstarAbilityLevelUpScreen);
    // The screen is told which ability has risen only after it has been asked to show.
    if (UIScreen* screen = ScreenController::Instance->GetScreen(eScreens::SuperstarAbilityLevelUpScreen))
        screen->m_customData_1 = m_abilityId;
}

void AbilityInfoPopup::FindBtnClicked(const std::string& metalName) {
    ButtonPressInvoke(1);
    ShowFindPopup({.item = metalName, .storeTab = eStoreTabs::Tab_DailyStore});
}
