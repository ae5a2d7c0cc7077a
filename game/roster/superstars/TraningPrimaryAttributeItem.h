#pragma once
// A figure now and after the training that is chosen. "Prefabs/TrainedFigure" in a layout.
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
    void setValue(int current, std::optional<int> next); // none: it stays as it is
};
