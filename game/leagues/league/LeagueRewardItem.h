#pragma once
// One reward of the trophy road in the league screen's strip. "Prefabs/LeagueRewardItem" in a layout.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Label;
}

class UIRewardObject;
struct ShownReward;

class LeagueRewardItem : public engine::Component {
public:
    engine::Ref<engine::Label> requiredEarning_Text;
    engine::Ref<UIRewardObject> m_reward;
    engine::Ref<engine::Object> isRewardCollected_Icon, m_badge; // taken; reached and still to be taken
    FIELDS(requiredEarning_Text, m_reward, isRewardCollected_Icon, m_badge)

    void Show(const ShownReward& reward, int requiredEarning, bool isRewardCollected, bool isWaiting);
};
