#pragma once
// The chosen superstar's stamina and bike health, with buttons to restore them.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <memory>
#include <string>

namespace engine {
class Label;
class Shape;
} // namespace engine

class BikeHealthProgressBar;
class MySuperStar;
class SuperstarPlate;

class SuperstarCondition : public engine::Component {
public:
    engine::Ref<SuperstarPlate> m_plate;
    engine::Ref<engine::Shape> m_staminaFill;
    engine::Ref<engine::Label> m_stamina, m_bikeName, m_bikeHealth;
    engine::Ref<BikeHealthProgressBar> m_bikeBar;
    engine::Maybe<engine::Object> m_upgrade; // the button to the superstar's upgrades, while any is left
    FIELDS(m_plate, m_staminaFill, m_stamina, m_bikeName, m_bikeHealth, m_bikeBar, m_upgrade)
    HANDLERS(Refill, Repair, Upgrade)

    void Show(std::shared_ptr<MySuperStar> star); // updates itself from then on
    void Refill();
    void Repair();
    void Upgrade();

private:
    void Write(MySuperStar& star);
    std::shared_ptr<MySuperStar> m_star;
};
