#pragma once
// A row of QualityInfoPopUp: a quality, what it unlocks and what it requires. Its layout is "Prefabs/QualityRow".
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <string>
#include <vector>

namespace engine {
class Label;
}

struct QualityConfig;
class MySuperStar;

class QualityBlocks : public engine::Component {
public:
    engine::Ref<engine::Object> qualityIcon, m_present, m_needs; // m_present marks the superstar's own quality
    engine::Ref<engine::Label> headingTxt, trainingTxt, abilityTxt;
    engine::Ref<engine::Object> commonEnhancer, classEnhancer, superstarEnhancer;
    engine::Ref<engine::Label> commonCountTxt, classCountTxt, superstarTxt;
    FIELDS(qualityIcon, m_present, m_needs, headingTxt, trainingTxt, abilityTxt, commonEnhancer, classEnhancer,
           superstarEnhancer, commonCountTxt, classCountTxt, superstarTxt)
    void Show(const QualityConfig& quality, const MySuperStar& star);
};
