#pragma once
// One tier of the season: its reward for everybody, its place on the way, and what the pass adds.
// "Prefabs/SeasonTier" in a layout.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <functional>

namespace engine {
class Label;
class Shape;
} // namespace engine

struct FetchUsersSeasonProgressionMilestone;
struct Milestone;
struct RewardItem;
class RewardRow;

class SeasonRewardMilestoneItem : public engine::Component {
public:
    engine::Ref<engine::Label> tearNumb_Text;
    engine::Ref<engine::Object> m_highlight; // the player is here
    engine::Ref<engine::Shape> m_way, m_disc;
    engine::Ref<RewardRow> NonPassReward, PassReward;
    engine::Ref<engine::Object> nonPassClaim, passClaim; // buttons, there while there is something to claim
    engine::Ref<engine::Object> NonPassCollectedSign, PassCollectedSign;
    engine::Ref<engine::Object> lockIcon; // without the pass
    FIELDS(tearNumb_Text, m_highlight, m_way, m_disc, NonPassReward, PassReward, nonPassClaim, passClaim,
           NonPassCollectedSign, PassCollectedSign, lockIcon)
    HANDLERS(GoldPassItemClaimClicked, NonGoldPassItemClaimClicked)

    void SetItem(int index, const Milestone& milestone, const FetchUsersSeasonProgressionMilestone& milestoneProgress,
                 std::function<void()> onSuccessClaim = {});
    void GoldPassItemClaimClicked();
    void NonGoldPassItemClaimClicked();

private:
    void ShowClaims(const FetchUsersSeasonProgressionMilestone& progress);
    void Claim(bool isPremium);

    int milestoneLevel = 0;
    std::function<void()> m_OnSuccessClaim;
};
