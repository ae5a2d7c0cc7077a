#include "LevelUpPanel.h"

#include "LevelProgress.h"
#include "engine/core/PerRun.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/storage/Preferences.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/ChangedStateReply.h"
#include "game/backend/ServerCall.h"
#include "game/backend/ServerSidePlayerPref.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/content/rewards/RewardRow.h"
#include "game/economy/LiquidatePopup.h"
#include "game/economy/inbox/InboxSystem.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/records/CampaignProgression.h"
#include "game/records/PlayerLevelProgression.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/popups/ToastMessage.h"

#include <algorithm>
#include <iterator>
#include <utility>

using namespace engine;

REGISTER_COMPONENT(LevelUpPanel)

namespace {

constexpr const char* Reached = "m_levelUpMilestone";
constexpr const char* Claimed = "m_levelUpClaimed";

// If the game was closed right after a race, the level it reached may not be stored: the player's own level counts,
// too.
int FindMilestone() {
    int milestone = ServerSidePlayerPref::pInstance().GetInt(Reached);
    for (const LevelUpReward& each : GetPlayerLevels().level_up_reward)
        if (each.user_level <= BackendDataManager::GetScores().LEVEL) milestone = std::max(milestone, each.level);
    return milestone;
}

// What claims have brought twice, and nobody has told yet.
struct Exchanged {
    std::vector<Liquidate_Item> items;
};

} // namespace

bool LevelUpPanel::Keep(const std::optional<OtherApiUpdates>& updates) {
    if (!updates || !updates->level_up || updates->level_up->empty()) return false;
    ServerSidePlayerPref::pInstance().SetInt(Reached, updates->level_up->front().new_milestone_level);
    return true;
}

// The reply to a campaign race is applied later, by the screen that shows it.
int LevelUpPanel::GetReachedLevel() {
    const int held = BackendDataManager::GetScores().LEVEL;
    const auto& race = GameManager::instance->m_endRaceCampaign;
    const bool isCampaign = GamePlayDataManager::Instance().m_selectedGameMode == GAME_MODE::eCAMPAIGN;
    if (isCampaign && race && race->m_data && race->m_data->m_userData && race->m_data->m_userData->updated_score)
        return std::max(held, race->m_data->m_userData->updated_score->LEVEL);
    return held;
}

bool LevelUpPanel::IsOpen() {
    constexpr int First = 1; // everybody's first level: its reward is claimed with the next one's
    return FindMilestone() > std::max(ServerSidePlayerPref::pInstance().GetInt(Claimed), First);
}

// A race of the story may have brought a superstar twice, too: its own screen tells of that one.
bool LevelUpPanel::TellExchange() {
    OtherApiUpdates told;
    told.liquidate = std::exchange(OfThisRun<Exchanged>().items, {});
    if (told.liquidate->empty()) return false;
    GameManager::instance->UpdateLocalData(nullptr, &told);
    LiquidatePopup::ShowNext();
    return true;
}

void LevelUpPanel::OnEnable() {
    const int level = GetReachedLevel();
    m_levelText->SetText(std::to_string(level));
    const RewardItem* reward = GetPlayerLevels().GetRewardItem(level);
    m_rewards->Show(reward ? *reward : RewardItem());
    ClaimLevelUpReward(FindMilestone());
}

// The reply is applied even if the panel has been closed meanwhile.
void LevelUpPanel::ClaimLevelUpReward(int level) {
    auto show = IfAlive(this, [this](const RewardItem& claimed) { m_rewards->Show(claimed); });
    const auto close = [level] {
        ServerSidePlayerPref::pInstance().SetInt(Claimed, level);
        Preferences::Get().Save(); // or a game that is killed now would announce the level again
    };
    const auto onClaimed = [show, close](const ChangedStateReply& reply) mutable {
        close();
        GameManager::instance->Apply(*reply.data);
        if (reply.other_updates && reply.other_updates->liquidate)
            std::ranges::copy(*reply.other_updates->liquidate, std::back_inserter(OfThisRun<Exchanged>().items));
        InboxSystem::Instance().FetchInboxData(); // a new superstar sends a letter
        if (reply.data->claimed_reward) show(*reply.data->claimed_reward);
        AnalyticsCommonData gain(reply.data->claimed_reward.value_or(RewardItem()));
        AnalyticsHandlerHelper::Player_Levelup_Reward(true, true, &gain);
    };
    const auto onFailed = [close](int code) {
        if (code == OzyX::ResopnseCode::ERR_REWARD_ALREADY_CLAIMED) return close();
        if (code == OzyX::ResopnseCode::NO_INTERNET) PopupManager::Instance->ShowNoInternetPopup();
        else ToastMessage::ShowMessage(LocalizationUtility::GetTermValue("LEVEL_REWARD_WAITS"), eToastTypes::WARNING);
    };
    const auto take =
        TakePart<ChangedStateReply>(onClaimed, [](const auto& reply) { return reply.data ? &reply : nullptr; });
    ServerCall{.event = "ClaimLevelUpReward", .attributes = {std::to_string(level)}, .isQuiet = true}.SendOnce(
        take, onFailed);
}
