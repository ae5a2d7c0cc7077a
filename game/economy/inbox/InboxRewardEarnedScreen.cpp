#include "InboxRewardEarnedScreen.h"

#include "UiInboxScreen.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/backend/OzyXManager.h"
#include "game/content/rewards/RewardRow.h"
#include "game/economy/LiquidatePopup.h"
#include "game/progression/GameItemCategory.h"
#include "game/records/InboxData.h"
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
    const auto take = [this, id = currentSelectedMessageId](const InboxClaimResponce& responce) {
        if (id == currentSelectedMessageId) OnRewardClaimedSuccess(responce); // only the first answer counts
    };
    OzyXManager::instance->Inbox_ClaimRewardInMessage(IfAlive(this, take), {}, currentSelectedMessageId, true);
}

void InboxRewardEarnedScreen::OnRewardClaimedSuccess(const InboxClaimResponce& responce) {
    InboxSystem::Instance().RemoveGift(std::exchange(currentSelectedMessageId, {}));
    GameManager& game = *GameManager::instance;
    game.UpdateLocalData(responce.m_data ? &*responce.m_data : nullptr,
                         responce.m_other_updates ? &*responce.m_other_updates : nullptr);
    if (!GetObject().IsActive()) return; // the player has gone elsewhere meanwhile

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
