#pragma once
// A place on the trophy road: where a tier begins, or a milestone whose reward is claimed with a tap.
// "Prefabs/LeagueRoadTier" and "Prefabs/LeagueRoadMilestone" in a layout.
#include "LeagueSystemManager.h"
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Button;
class Label;
class Shape;
} // namespace engine

class LeagueEmblem;
class RewardRow;

class AllLeagueRewardItem : public engine::Component {
public:
    engine::Maybe<LeagueEmblem> leagueImage;
    engine::Maybe<engine::Label> leagueName_Text;
    engine::Ref<engine::Label> requiredTrophies_Text;
    engine::Ref<RewardRow> rewardContainer;
    engine::Ref<engine::Object> collectedIcon;
    engine::Maybe<engine::Object> heighlightImage; // with the word that it can be claimed
    engine::Maybe<engine::Button> m_tap;           // claims it
    engine::Ref<engine::Shape> leagueBaseImage, leagueProgressBar, maxleagueProgressBar;
    FIELDS(leagueImage, leagueName_Text, requiredTrophies_Text, rewardContainer, collectedIcon, heighlightImage, m_tap,
           leagueBaseImage, leagueProgressBar, maxleagueProgressBar)
    HANDLERS(onClickTapToCollect)

    // The promotion reward is that of the tier before; the first tier has none. It is paid once, when the player first
    // has the trophies.
    void ShowTier(const LeagueSystemManager::Tier& tier, const LeagueSystemManager::Tier* previous, int mostTrophies);
    void ShowMilestone(const LeagueSystemManager::Milestone& milestone, std::function<void()> successfullyClaimed,
                       std::function<void()> refused);
    // Fills the bars for the trophies and for their next goal; `next` is null at the road's end.
    void ShowProgress(int trophies, int goal, const AllLeagueRewardItem* next);
    bool CanCollect() const { return m_canCollect; }
    int GetRequiredTrophies() const { return m_requiredTrophies; }

    void onClickTapToCollect();

private:
    void ShowPlace(int trophies, const RewardItem& reward);
    void ShowState();
    void SetCollectable(bool isOn);
    void OnClaimed();

    LeagueSystemManager::Milestone m_milestone;
    std::function<void()> m_successfullyClaimed; // once the reward has been seen
    std::function<void()> m_refused;
    int m_requiredTrophies = 0;
    bool m_canCollect = false;
};

// The filled part of a place's bar, whose middle is the place itself: half of it, three quarters or all.
float GetPlaceFill(int trophies, int place, int nextPlace);
