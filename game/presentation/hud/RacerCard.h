#pragma once
// Who a racer is, on the race's screen: picture, name, stars, class, power and condition.
#include "HealthBar.h"
#include "game/vehicles/Vehicle.h"

class StarRow;

class RacerCard : public engine::Component {
public:
    engine::Ref<engine::Image> m_picture;
    engine::Ref<engine::Label> m_name, m_power;
    engine::Ref<engine::Icon> m_class;
    engine::Ref<StarRow> m_stars;
    engine::Ref<HealthBar> m_health;
    engine::Ref<engine::Shape> m_armor;
    engine::Maybe<engine::Label> m_money; // Vault Run
    FIELDS(m_picture, m_name, m_power, m_class, m_stars, m_health, m_armor, m_money)

    void Show(const Vehicle& racer);
    void ShowCondition(const Vehicle& racer); // at once
    void OnFrame() override;
    bool IsForShow() const override { return true; }
    static void WarmUp(const Vehicle& racer); // its pictures, before a fight needs them

private:
    engine::Ref<const Vehicle> m_racer; // whose face is shown
};
