#pragma once
// After a race: a bonus for a video. The server chooses it, a roulette ends at it, and Continue collects it.
#include "game/records/RaceChestData.h"
#include "game/shell/screens/UIScreen.h"

class BonusRewardsHandler;
class RewardRow;

class OneTimeDealAdHandler : public UIScreen {
public:
    engine::Ref<engine::Object> adScreen, BonusRewardsScreen, rewardScreen; // one of them is shown
    engine::Ref<engine::Object> tapToStopButton, rewardVfx;
    engine::Ref<BonusRewardsHandler> m_roulette;
    engine::Ref<RewardRow> rewardItemParent;
    MORE_FIELDS(UIScreen, adScreen, BonusRewardsScreen, rewardScreen, tapToStopButton, rewardVfx, m_roulette,
                rewardItemParent)
    MORE_HANDLERS(UIScreen, WatchAd, MissOut, TapToStop, Continue)

    static void LeaveResults(); // to the deal when the race has paid and there is a video, else to the menus

    void WatchAd();
    void MissOut();
    void TapToStop();
    void Continue();
    void OnEnable() override;
    bool OnBackKey() override; // misses out, while that is offered

private:
    void Show(const engine::Object& panel);
    void AskForBonus();
    void Spin(const UnlockManualRaceChestResponseData& reply);
    engine::Routine ShowRewards();
    UnlockManualRaceChestResponseData m_granted;
};
