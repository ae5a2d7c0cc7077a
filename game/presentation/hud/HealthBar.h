#pragma once
// A bar of health with the part that was just lost or gained behind it, and its percentage.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/core/Maths.h"
#include "engine/interface/Elements.h"

class HealthBar : public engine::Component {
public:
    engine::Ref<engine::Shape> m_filler, m_effect;
    engine::Maybe<engine::Label> m_percent;
    engine::Colour fullHealthColor{0.42f, 0.88f, 0.29f}, emptyHealthColor{0.95f, 0.25f, 0.23f};
    FIELDS(m_filler, m_effect, m_percent, fullHealthColor, emptyHealthColor)

    void Change(float health); // 0..1, animated
    void Set(float health);    // at once
    engine::Colour ColourOf(float health) const;

    void OnDisable() override;

private:
    void Show(float health); // its colour and number
    void CatchUp();
    void Fade();
    void Blink(bool isOn);
    float m_wanted = 1;
    bool m_isBlinking = false;
};
