/*
 * Declares a component that is given a superstar through Show and redraws itself from it
 * afterwards. The button's handler relies on the cost and the permission that the last redraw
 * stored.
 */
#pragma once
// Part of the superstar's screen: the superstar's quality, what the next one requires, and the upgrade.
#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <memory>

namespace engine {
class Button;
class Label;
} // namespace engine

class AbilityInfoPopupItem;
class AnalyticsCommonData;
class MySuperStar;

class QualityPanel : public engine::Component {
public:
    engine::Ref<engine::Object> currentQualityIcon, nextQualityIcon, m_maxQualityIcon;
    engine::Ref<engine::Label> m_currentQualityName, m_NextQualityName, m_maxQualityLevel;
    engine::Ref<engine::Object> m_qualityActiveSet, m_qualityMaxSet; // the second is shown at the highest quality
    // A row is hidden when the next quality needs none of its kind.
    engine::Ref<AbilityInfoPopupItem> superstarEnhancer, classEnhancer, commonEnhancer;
    engine::Ref<engine::Label> qualityEnhanceCost_Text, m_trainingFirst;
    engine::Ref<engine::Button> enhanceButton;
    engine::Colour defaultCoinTextColor, lowCoinTextColor;
    FIELDS(currentQualityIcon, nextQualityIcon, m_maxQualityIcon, m_currentQualityName, m_NextQualityName,
           m_maxQualityLevel, m_qualityActiveSet, m_qualityMaxSet, superstarEnhancer, classEnhancer, commonEnhancer,
           qualityEnhanceCost_Text, m_trainingFirst, enhanceButton, defaultCoinTextColor, lowCoinTextColor)
    HANDLERS(OnClickQualityEnhanceButton)

    void Show(std::shared_ptr<MySuperStar> star);
    void OnClickQualityEnhanceButton();

    void OnEnable() override;

private:
    void SetQualityProgression();
    AnalyticsCommonData GetCost() const;
    // Also fills the rows; returns whether there are enough enhancers of all needed kinds.
    bool ShowEnhancers(const struct QualityConfig& next);
    void Enhance();

    // A running upgrade keeps its own reference and compares it with this one when the reply
    // arrives.
    std::shared_ptr<MySuperStar> mySuperStar;
    int m_enhanceCost = 0; // coins
    // m_isWaiting lasts from the request to its reply, or until the panel is enabled again.
    bool canEnhanceQuality = false, m_isWaiting = false;
};
