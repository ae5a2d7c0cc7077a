#pragma once
// A name and its number, which runs up when the row appears. "Race/FigureRow" in a layout.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <functional>

namespace engine {
class Label;
}

class FigureRow : public engine::Component {
public:
    engine::Ref<engine::Label> m_key, m_value;
    FIELDS(m_key, m_value)
    void Show(const std::string& term, float value, std::function<std::string(float)> write, double delay);
    void Show(const std::string& term, const std::string& value);
};
