/*
 * Fills one entry of the track; setParms sets everything, while SetCollected can later change the
 * mark alone, without rebuilding the rewards.
 */
#include "LevelItem.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/content/rewards/RewardRow.h"

REGISTER_COMPONENT(LevelItem)

void LevelItem::setParms(int levelnum, bool a_isCollected, const RewardItem& a_rewardItem) {
    m_level->SetText(std::to_string(levelnum));
    m_rewards->Show(a_rewardItem);
    SetCollected(a_isCollected);
}

void LevelItem::SetCollected(bool isOn) { m_collected->SetActive(isOn); }
