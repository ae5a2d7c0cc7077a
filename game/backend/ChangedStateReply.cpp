#include "ChangedStateReply.h"

#include "engine/core/Json.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/backend/ozyx/Response.h"
#include "game/shell/GameManager.h"

bool ApplyChangedState(const std::string& json) {
    const auto reply = engine::FromJson<ChangedStateReply>(json);
    if (!reply || !reply->data) return false;
    if (GameManager::instance) GameManager::instance->UpdateLocalData(reply->data, reply->other_updates);
    return true;
}

void ApplyWalletOfRefusal(const OzyX::Status& status) {
    if (status.code != OzyX::ResopnseCode::ERR_INSUFFICIENT_CURRENCY) return;
    const auto present = engine::FromJson<ApiResponse::DataUpdatedResponse>(status.extra_data);
    if (present && GameManager::instance) GameManager::instance->ApplyWallet(*present);
}
