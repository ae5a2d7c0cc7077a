#include "FTUEManager.h"

#include "engine/core/TemplateFile.h"
#include "game/backend/BackendDataManager.h"

#include <algorithm>

REGISTER_COMPONENT(FTUEManager)

void FTUEManager::OnCreate() {
    if (!ClaimInstance(Instance)) return;
}

const FTUEStageRewardData* FTUEManager::GetFtueReward(int a_stage) const {
    const auto it = std::ranges::find(m_stageRewardList, a_stage, &FTUEStageRewardData::stage);
    return it == m_stageRewardList.end() ? nullptr : &*it;
}

bool FTUEManager::IsTutorialOn() {
    const auto& data = BackendDataManager::instance;
    return Instance && data && !Instance->m_stageRewardList.empty() &&
           data->playerProfileData.data.ftue_stage < Instance->m_stageRewardList.back().stage;
}
