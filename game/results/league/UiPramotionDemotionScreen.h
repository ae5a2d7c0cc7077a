#pragma once
// Shows a promotion or demotion in the league, once. On a promotion a new emblem replaces the old, and the reward
// follows. "--screen PramotionDemotionScreen --steps 2,3" shows that from league 2 to 3.
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Label;
}

class LeagueEmblem;
class RewardRow;

class UiPramotionDemotionScreen : public UIScreen {
public:
    engine::Ref<engine::Object> pramotedToScreen, pramotionScreenHolder, demotionScreenHolder; // one of them is shown
    engine::Ref<engine::Label> titleText;
    // The news of a promotion
    engine::Ref<LeagueEmblem> m_brokenImage, pramotedToImage;
    engine::Ref<engine::Object> m_rays, m_shards, m_flash, m_news;
    engine::Ref<engine::Label> pramotedToLeagueName, pramotedToCount, m_about; // counts are trophies
    engine::Ref<engine::Object> m_ladder;                                      // all leagues
    // Its reward
    engine::Ref<LeagueEmblem> tierFromImage, tierToImage;
    engine::Ref<engine::Label> tierFromNamePramotion, tierToNamePramotion, previousThreshold, nextThreshold;
    engine::Ref<RewardRow> rewardsHolder;
    // A demotion
    engine::Ref<LeagueEmblem> demotionFromImage, demotionToImage;
    engine::Ref<engine::Label> tierFromNameDemotion, tierToNameDemotion, m_wayBack;
    MORE_FIELDS(UIScreen, pramotedToScreen, pramotionScreenHolder, demotionScreenHolder, titleText, m_brokenImage,
                pramotedToImage, m_rays, m_shards, m_flash, m_news, pramotedToLeagueName, pramotedToCount, m_about,
                m_ladder, tierFromImage, tierToImage, tierFromNamePramotion, tierToNamePramotion, previousThreshold,
                nextThreshold, rewardsHolder, demotionFromImage, demotionToImage, tierFromNameDemotion,
                tierToNameDemotion, m_wayBack)
    MORE_HANDLERS(UIScreen, ContinueButtonPressed1, ContinueButtonPressed)

    void ContinueButtonPressed1(); // from the news to the reward
    void ContinueButtonPressed();

    void OnEnable() override;
    void OnDisable() override;

private:
    void ShowPromotion(int from, int to);
    void ShowDemotion(int from, int to);
    void ShowLadder(int tierNo);
    engine::Routine Forge();
    void Celebrate();
    void Leave();
};
