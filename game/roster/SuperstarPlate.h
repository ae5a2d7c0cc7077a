#pragma once
// A superstar's name, class, stars and power.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Icon;
class Label;
class Shape;
} // namespace engine

class MySuperStar;
class StarRow;

class SuperstarPlate : public engine::Component {
public:
    engine::Ref<engine::Label> m_name, m_class, m_power;
    engine::Ref<engine::Shape> m_classTag;
    engine::Ref<engine::Icon> m_classIcon;
    engine::Ref<StarRow> m_stars;
    FIELDS(m_name, m_class, m_power, m_classTag, m_classIcon, m_stars)

    void Show(const MySuperStar& star);
};
