#pragma once
// A title and a number that counts up when the row appears. Its layout is "Race/FigureRow".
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
