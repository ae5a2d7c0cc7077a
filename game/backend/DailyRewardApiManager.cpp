#include "DailyRewardApiManager.h"

#include "engine/core/Json.h"

void DailyRewardApiManager::parseJson(const std::string& json) {
    if (auto reply = engine::FromJson<DailyLoginData>(json)) dailyLoginData = *std::move(reply);
}
