#pragma once
// A player level on the LevelTrack, with its reward. Its layout is "Prefabs/LevelItem".
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Label;
}

class RewardRow;
struct RewardItem;

class LevelItem : public engine::Component {
public:
    engine::Ref<engine::Label> m_level;
    engine::Ref<engine::Object> m_collected;
    engine::Ref<RewardRow> m_rewards;
    FIELDS(m_level, m_collected, m_rewards)
    void setParms(int levelnum, bool a_isCollected, const RewardItem& a_rewardItem);
    void SetCollected(bool isOn);
};
