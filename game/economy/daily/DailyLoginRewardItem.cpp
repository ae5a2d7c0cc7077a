#include "DailyLoginRewardItem.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/content/AssetDataManager.h"
#include "game/content/rewards/RewardList.h"
#include "game/content/rewards/RewardRow.h"
#include "game/progression/GameItemCategory.h"
#include "game/records/DailyLoginData.h"
#include "game/shell/LocalizationUtility.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(DailyLoginRewardItem)

void DailyLoginRewardItem::SetItem(const WeeklyMonthlyData& day, int today, bool isNext) {
    const bool isToday = day.day == today;
    Day_Text->SetText(LocalizationUtility::InsertValueInString(LocalizationUtility::GetTermValue("DAILY_REWARDS_DAY"),
                                                               std::to_string(day.day)));
    RewardCollectedObj->SetActive(day.claimed);
    CollectRewardObj->SetActive(isToday && !day.claimed);
    MissedObj->SetActive(day.day < today && !day.claimed);
    grayImage->SetActive(day.day < today || day.claimed);
    timerObj->SetActive(isNext);
    CollectButton->SetEnabled(isToday && !day.claimed);

    const auto reward = FindBest(day.attribs);
    ItemImage->SetActive(reward.has_value());
    rewardValue_Text->SetText("");
    if (!reward) return;
    if (m_more) {
        auto others = ListRewards(day.attribs);
        std::erase_if(others, [&](const ShownReward& each) { return each.id == reward->id; });
        m_more->Show(others);
    }
    const bool isStar = GameItemCategory::Instance().GetItemCategoryType(reward->id) == GameItemCategory::CHARACTER;
    AssetDataManager::SetSprite(*ItemImage, reward->id, reward->kind, isStar); // the small picture has no name below it
    const std::string name = GetItemName(reward->id);
    rewardValue_Text->SetText(isStar ? name.substr(0, name.find(' ')) : Number(reward->units, "#,##0"));
}

void DailyLoginRewardItem::ShowTime(TimeSpan left) {
    left = std::max(left, TimeSpan());
    WaitForReward_Text->SetText(Format("{0:D2}H:{1:D2}M:{2:D2}S", {left.Hours(), left.Minutes(), left.Seconds()}));
}
