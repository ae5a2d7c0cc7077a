#pragma once
// A bike's health as a bar in the colour of its region.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
struct Colour;
class Shape;
} // namespace engine

class BikeHealthProgressBar : public engine::Component {
public:
    engine::Ref<engine::Shape> m_fill;
    FIELDS(m_fill)
    void Show(int percent);
};
