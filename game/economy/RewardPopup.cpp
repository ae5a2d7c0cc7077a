#include "RewardPopup.h"

#include "LiquidatePopup.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/content/rewards/RewardList.h"
#include "game/content/rewards/RewardRow.h"
#include "game/progression/CharacterManager.h"
#include "game/progression/GameItemCategory.h"
#include "game/roster/superstars/UiSuperstarUnLockScreen.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(RewardPopup)

void RewardPopup::Show(const RewardItem& reward, int multiplier, bool showLootboxReward,
                       std::function<void()> onClosed) {
    if (SceneController::GetCurrentScreen() == eScreens::GamePlayScreen) return; // it would cover the race
    const auto say = [](LocalizeKey key) { return LocalizationUtility::GetTermValue(key); };
    auto* popup = dynamic_cast<RewardPopup*>(PopupManager::Instance->ShowPopup(
        ePopupName::RewardPopup, say(LocalizeKey::REWARD_TITLE), say(LocalizeKey::REWARD_BODY), true, 0,
        [onClosed = std::move(onClosed)](int button) {
            if (button == 0) // the back key
                AnalyticsHandlerHelper::Popup_Action("RewardPopup", ToName(SceneController::GetCurrentScreen()),
                                                     "Click_Close");
            const auto next = onClosed; // Hide() destroys this callback
            PopupManager::Instance->Hide();
            if (next) next();
        }));
    if (popup) popup->SetReward(reward, multiplier, showLootboxReward);
}

void RewardPopup::SetReward(const RewardItem& reward, int multiplier, bool showLootboxReward) {
    rewardParent->Show(ListRewards(reward, multiplier));
    m_newSuperstar = GameManager::instance->m_newCharacterId;
    const auto& items = Items(reward.inventory);
    const auto star = std::ranges::find_if(items, [](const GameItem& item) {
        return GameItemCategory::Instance().GetItemCategoryType(item.id) == GameItemCategory::CHARACTER;
    });
    m_rewardSuperStar = star == items.end() ? "" : star->id;
    if (!Items(reward.lootbox).empty() && !showLootboxReward) PopupManager::Instance->Hide();
}

void RewardPopup::SetButtonText(const std::string& text1, const std::string& text2) {
    if (!text1.empty() && !_TextButtonList.empty()) _TextButtonList[0]->SetText(text1);
    if (!text2.empty() && _TextButtonList.size() > 1) _TextButtonList[1]->SetText(text2);
}

void RewardPopup::OnCliclck_Continue(int aNumber) {
    ButtonPressInvoke(aNumber);
    AnalyticsHandlerHelper::Button_Clicked("Continue");
    if (!m_rewardSuperStar.empty()) ShowNewSuperstar();
}

void RewardPopup::ShowNewSuperstar() {
    if (CharacterManager::Instance().GetMySuperStar(m_newSuperstar)) {
        UiSuperstarUnLockScreen::Introduce(m_newSuperstar, SceneController::GetCurrentScreen());
    } else {
        LiquidatePopup::ShowNext();
    }
}
