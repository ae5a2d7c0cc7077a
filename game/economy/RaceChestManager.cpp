#include "RaceChestManager.h"

#include "engine/core/TemplateFile.h"
#include "game/backend/OzyXManager.h"

#include <algorithm>

REGISTER_COMPONENT(RaceChestManager)

void RaceChestManager::OnCreate() { ClaimInstance(Instance); }

void RaceChestManager::OnStart() {
    const auto keep = [this](const RaceChestStaticDataList& file) {
        m_chests = file.data;
        GetRaceChestsAsReward();
    };
    OzyXManager::instance->LoadChestsStaticData(engine::IfAlive(this, keep), {});
}

void RaceChestManager::GetRaceChestsAsReward() {
    const auto keep = [this](const RaceChestUserListResponseData& reply) {
        if (!reply.data) return;
        const bool isFirst = !m_userList;
        m_userList = reply.data;
        if (isFirst) ClearAllBadges(); // what was there at the start is not new
    };
    OzyXManager::instance->GetRaceChestUserList(engine::IfAlive(this, keep), {});
}

const RaceChestStaticData* RaceChestManager::GetChestByID(std::string_view id) const {
    const auto found = std::ranges::find(m_chests, id, &RaceChestStaticData::id);
    return found == m_chests.end() ? nullptr : &*found;
}

RaceChestManager::Counts RaceChestManager::CountGranted() const {
    Counts counts;
    if (m_userList)
        for (const RaceChestQueue& chest : m_userList->lootbox_queue)
            if (chest.credit_type == "REWARD") ++counts[chest.lootbox_id];
    return counts;
}

bool RaceChestManager::ValidateBadgeInfo() const {
    return std::ranges::any_of(CountGranted(), [this](const auto& granted) {
        const auto seen = m_seen.find(granted.first);
        return granted.second > (seen == m_seen.end() ? 0 : seen->second);
    });
}

void RaceChestManager::ClearAllBadges() { m_seen = CountGranted(); }
