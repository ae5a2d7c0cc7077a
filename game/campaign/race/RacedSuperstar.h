#pragma once
// The superstar that has just raced: its strength, and what the race has done to its bike.
// "Prefabs/RacedSuperstar" in a layout.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Icon;
class Label;
} // namespace engine

class BikeHealthProgressBar;
class SuperstarPlate;

class RacedSuperstar : public engine::Component {
public:
    engine::Ref<SuperstarPlate> m_plate;
    engine::Ref<BikeHealthProgressBar> m_healthNow, m_healthBefore; // the second lies behind the first
    engine::Ref<engine::Icon> m_bikeIcon;
    engine::Ref<engine::Label> m_bikeHealthText, m_bikeDamageText;
    FIELDS(m_plate, m_healthNow, m_healthBefore, m_bikeIcon, m_bikeHealthText, m_bikeDamageText)

    void OnEnable() override;
};
