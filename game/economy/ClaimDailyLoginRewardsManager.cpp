#include "ClaimDailyLoginRewardsManager.h"

#include "engine/core/Json.h"
#include "game/backend/ChangedStateReply.h"
#include "game/backend/OzyXManager.h"

void ClaimDailyLoginRewardsManager::parseJson(const std::string& json) {
    m_reply = engine::FromJson<ClaimDailyLoginRewards>(json).value_or(ClaimDailyLoginRewards{});
    ApplyChangedState(json);
    OzyXManager::instance->GetDailyRewards();
    dataUpdatedEvent.Raise();
}

const ClaimDailyLoginRewardsData* ClaimDailyLoginRewardsManager::GetClaimDailyLoginRewardsData() const {
    return m_reply.data ? &*m_reply.data : nullptr;
}
