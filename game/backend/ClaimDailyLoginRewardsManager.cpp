#include "ClaimDailyLoginRewardsManager.h"

#include "ChangedStateReply.h"
#include "OzyXManager.h"
#include "engine/core/Json.h"

void ClaimDailyLoginRewardsManager::parseJson(const std::string& json) {
    m_reply = engine::FromJson<ClaimDailyLoginRewards>(json).value_or(ClaimDailyLoginRewards{});
    ApplyChangedState(json);
    OzyXManager::instance->GetDailyRewards();
    dataUpdatedEvent.Raise();
}

const ClaimDailyLoginRewardsData* ClaimDailyLoginRewardsManager::GetClaimDailyLoginRewardsData() const {
    return m_reply.data ? &*m_reply.data : nullptr;
}
