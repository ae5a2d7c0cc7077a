#pragma once
// One of a bike's stats: its full value, and how much of that is left.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Label;
class Shape;
} // namespace engine

class BikeStatBar : public engine::Component {
public:
    engine::Ref<engine::Shape> m_full, m_now;
    engine::Ref<engine::Label> m_value;
    FIELDS(m_full, m_now, m_value)
    void Show(float full, float percentLeft); // full: 0..100
};
