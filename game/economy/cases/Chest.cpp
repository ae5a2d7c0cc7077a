#include "Chest.h"

#include "game/backend/BackendDataManager.h"
#include "game/backend/ozyx/GameData.h"

#include <algorithm>
#include <cmath>

using namespace engine;

DateTime Chest::Now() { return OzyX::GameData::ServerNow(); }

ChestState Chest::GetState() {
    if (isReady) return ChestState::Collect;
    if (inTimer) {
        isReady = Now() >= unlockAt;
        inTimer = !isReady;
        return ChestState::Timer;
    }
    return GetCurrentKeys() < keyCost ? ChestState::Collecting : ChestState::ClickToOpen;
}

int Chest::GetCurrentKeys() const { return std::max(0, BackendDataManager::GetCurrency(key_id)); }

int Chest::GetGemsRequired() const {
    const double minutes = GetTimeRemaining().TotalMinutes();
    return std::max(0, static_cast<int>(std::ceil(minutes / std::max(1, gemRequiredPerMin))));
}

int Chest::CountWaiting(bool areGranted) const {
    if (areGranted) return static_cast<int>(rewardChests.size());
    return keyCost > 0 ? GetCurrentKeys() / keyCost : 0;
}

void Chest::Forget(const std::string& queueId) {
    std::erase(rewardChests, queueId);
    if (queue_id != queueId) return;
    queue_id.clear();
    isReady = inTimer = false;
}

void Chest::Reset() {
    isReady = boxType == ChestOpenType::AUTO;
    inTimer = false;
    queue_id.clear();
    rewardChests.clear();
}
