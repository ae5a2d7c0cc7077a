#pragma once
// The tutorial: what it gives at each stage, and who races in it.
#include "engine/core/Component.h"
#include "game/leagues/JsonMatchMakingApi.h"
#include "game/tutorial/FTUERewardStaticData.h"

class FTUEManager : public engine::Component {
public:
    static inline engine::Ref<FTUEManager> Instance;

    std::vector<FTUEStageRewardData> m_stageRewardList; // the last entry's stage ends the tutorial
    std::optional<JsonMatchMakingApi::JsonMatchMakingData> m_ftueMatchMaking;
    bool m_isDataProcessFtue = false;
    bool m_isDataProcessFtueMatchMaking = false;

    static inline bool m_isBackKeyAllowed = true; // off in parts of the tutorial

    static bool IsTutorialOn(); // the player has stages of it still to come
    const FTUEStageRewardData* GetFtueReward(int a_stage) const;

    void OnCreate() override;
};
