#include "FTUEInGameHandler.h"

#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "game/records/FTUERewardData.h"
#include "game/shell/GameManager.h"
#include "game/tutorial/FTUEManager.h"

#include <algorithm>

REGISTER_COMPONENT(FTUEInGameHandler)

void FTUEInGameHandler::OnCreate() {
    if (Instance && Instance != this) return GetWorld().Destroy(this);
    Instance = this;
}

// The reply may come after the race. A failure is only logged: claiming the rewards reports the stage again.
void FTUEInGameHandler::SetStatus(int stage) {
    FTUEManager::Instance->SetFTUEStatus(
        [](const FTUERewardData& reply) {
            int& next = FTUEManager::Instance->m_currentStage;
            next = std::max(next, reply.data.ftue_stage + 1);
            if (reply.data.reward) GameManager::instance->Apply(*reply.data.reward);
        },
        [stage](int code) {
            engine::LogWarning("stage " + std::to_string(stage) + " was not reported: " + std::to_string(code));
        },
        stage);
}
