#include "ClaimDailyLoginRewardsManager.h"

#include "ChangedStateReply.h"
#include "OzyXManager.h"
#include "engine/core/Json.h"

bool ClaimDailyLoginRewardsManager::parseJson(const std::string& json) {
    if (!ApplyChangedState(json)) return false;
    m_reply = engine::FromJson<ClaimDailyLoginRewards>(json).value_or(ClaimDailyLoginRewards{});
    OzyXManager::instance->GetDailyRewards();
    dataUpdatedEvent.Raise();
    return true;
}

const ClaimDailyLoginRewardsData* ClaimDailyLoginRewardsManager::GetClaimDailyLoginRewardsData() const {
    return m_reply.data ? &*m_reply.data : nullptr;
}
