#include "FTUEInGameHandler.h"

#include "FTUEManager.h"
#include "engine/core/TemplateFile.h"
#include "game/records/FTUERewardData.h"
#include "game/shell/GameManager.h"

#include <algorithm>

REGISTER_COMPONENT(FTUEInGameHandler)

void FTUEInGameHandler::OnCreate() { Instance = this; }

// Nothing is said of a failure: the player is racing. The rewards' screen reports it once more.
void FTUEInGameHandler::SetStatus(int stage) {
    const auto goOn = [](const FTUERewardData& reply) {
        int& next = FTUEManager::Instance->m_currentStage;
        next = std::max(next, reply.data.ftue_stage + 1);
        if (reply.data.reward) GameManager::instance->Apply(*reply.data.reward);
    };
    FTUEManager::Instance->SetFTUEStatus(goOn, {}, stage);
}
