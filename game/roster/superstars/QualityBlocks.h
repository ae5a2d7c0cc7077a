#pragma once
// A quality with what it opens and what it takes: a row of QualityInfoPopUp. "Prefabs/QualityRow" in a layout.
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
    engine::Ref<engine::Object> qualityIcon, m_present, m_needs; // the second marks the superstar's own
    engine::Ref<engine::Label> headingTxt, trainingTxt, abilityTxt;
    engine::Ref<engine::Object> commonEnhancer, classEnhancer, superstarEnhancer;
    engine::Ref<engine::Label> commonCountTxt, classCountTxt, superstarTxt;
    FIELDS(qualityIcon, m_present, m_needs, headingTxt, trainingTxt, abilityTxt, commonEnhancer, classEnhancer,
           superstarEnhancer, commonCountTxt, classCountTxt, superstarTxt)
    void Show(const QualityConfig& quality, const MySuperStar& star);
};
