#include "DailyRewardApiManager.h"

#include "engine/core/Json.h"
#include "game/backend/ozyx/GameData.h"

#include <algorithm>

void DailyRewardApiManager::parseJson(const std::string& json) {
    if (auto reply = engine::FromJson<DailyLoginData>(json)) dailyLoginData = *std::move(reply);
}

// A calendar that midnight has overtaken has a new day, too.
bool DailyRewardApiManager::IsRewardWaiting() const {
    const DailyLoginDataData& held = dailyLoginData.data;
    const auto isOpen = [](const std::vector<WeeklyMonthlyData>& days, int today) {
        const auto day = std::ranges::find(days, today, &WeeklyMonthlyData::day);
        return day != days.end() && !day->claimed;
    };
    return !held.weekly.empty() &&
           (OzyX::GameData::ServerNow() >= held.next_item_unlock_time ||
            isOpen(held.weekly, held.current_weekly_login) || isOpen(held.monthly, held.current_monthly_login));
}
