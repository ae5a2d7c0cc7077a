#pragma once
// A value now and after the chosen training. Its layout is "Prefabs/TrainedFigure".
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <optional>

namespace engine {
class Label;
}

class TraningPrimaryAttributeItem : public engine::Component {
public:
    engine::Ref<engine::Label> currentPower_text, nextPower_text;
    engine::Ref<engine::Object> arrow;
    FIELDS(currentPower_text, nextPower_text, arrow)
    void setValue(int current, std::optional<int> next); // next: empty if it does not change
};
