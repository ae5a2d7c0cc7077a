#include "InboxRewardEarnedScreen.h"

#include "UiInboxScreen.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/content/rewards/RewardRow.h"
#include "game/economy/LiquidatePopup.h"
#include "game/progression/GameItemCategory.h"
#include "game/roster/superstars/UiSuperstarUnLockScreen.h"
#include "game/shell/GameManager.h"
#include "game/shell/screens/ScreenController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(InboxRewardEarnedScreen)

void InboxRewardEarnedScreen::OnEnable() {
    if (const auto* reward = std::any_cast<RewardItem>(&m_customData_1)) rewardItemToUpdate = *reward;
    if (const auto* id = std::any_cast<std::string>(&m_customData_2)) currentSelectedMessageId = *id;
    m_customData_1.reset();
    m_customData_2.reset();
    m_rewards->Show(rewardItemToUpdate);
    m_rewards->GetObject().Get<Rect>()->m_position.x = 1e6f; // a long row begins at its left end
}

void InboxRewardEarnedScreen::OnClickContinueBtn() {
    if (currentSelectedMessageId.empty()) return;
    ButtonClicked("Continue");
    InboxSystem::Instance().Claim(currentSelectedMessageId,
                                  IfAlive(this, [this, id = currentSelectedMessageId] { OnClaimed(id); }));
}

void InboxRewardEarnedScreen::OnClaimed(const std::string& id) {
    if (id != currentSelectedMessageId) return; // the player looks at another gift by now
    currentSelectedMessageId.clear();
    if (!GetObject().IsActive()) return; // the player has gone elsewhere meanwhile

    const GameManager& game = *GameManager::instance;
    if (!game.m_newCharacterId.empty())
        return UiSuperstarUnLockScreen::Introduce(game.m_newCharacterId, eScreens::InboxScreen);
    ScreenController& screens = *ScreenController::Instance;
    screens.ShowScreen(eScreens::InboxScreen);
    if (UIScreen* inbox = screens.GetScreen(eScreens::InboxScreen)) inbox->m_customData_1 = InboxTab::Rewards;
    const bool hasSuperstar = std::ranges::any_of(Items(rewardItemToUpdate.inventory), [](const GameItem& item) {
        return GameItemCategory::Instance().GetItemCategoryType(item.id) == GameItemCategory::CHARACTER;
    });
    if (hasSuperstar) LiquidatePopup::ShowNext();
}
