#include "ChangedStateReply.h"

#include "engine/core/Json.h"
#include "game/shell/GameManager.h"

bool ApplyChangedState(const std::string& json) {
    const auto reply = engine::FromJson<ChangedStateReply>(json);
    if (!reply || !reply->data) return false;
    if (GameManager::instance) GameManager::instance->UpdateLocalData(reply->data, reply->other_updates);
    return true;
}
