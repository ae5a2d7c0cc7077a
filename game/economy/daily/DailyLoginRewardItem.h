#pragma once
// One day of a login calendar as a card. "Prefabs/DailyReward" and the smaller "Prefabs/CalendarDay" in a layout.
#include "engine/core/Component.h"
#include "engine/core/DateTime.h"
#include "engine/core/Fields.h"

namespace engine {
class Button;
class Label;
} // namespace engine

class RewardRow;
struct WeeklyMonthlyData;

class DailyLoginRewardItem : public engine::Component {
public:
    engine::Ref<engine::Label> Day_Text, rewardValue_Text, WaitForReward_Text;
    engine::Ref<engine::Object> ItemImage, timerObj;
    engine::Ref<engine::Object> RewardCollectedObj, CollectRewardObj, MissedObj, grayImage; // the day's state
    engine::Ref<engine::Button> CollectButton;                                              // the card itself
    engine::Maybe<RewardRow> m_more; // what else the day brings, on a card with room for it
    FIELDS(Day_Text, rewardValue_Text, WaitForReward_Text, ItemImage, timerObj, RewardCollectedObj, CollectRewardObj,
           MissedObj, grayImage, CollectButton, m_more)

    // The next day (`isNext`) counts down to its beginning.
    void SetItem(const WeeklyMonthlyData& day, int today, bool isNext);
    void ShowTime(engine::TimeSpan left);
};
