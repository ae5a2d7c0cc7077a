#pragma once
// How a part of a screen or popup comes in whenever it is shown: it flies, grows and clears up into its place.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/core/Maths.h"

class Entrance : public engine::Component {
public:
    engine::Vec2 m_from{0}; // units away from its place
    float m_scale = 1;      // at the start
    float m_delay = 0, m_seconds = 0.35f;
    FIELDS(("from", m_from), ("scale", m_scale), ("delay", m_delay), ("seconds", m_seconds))

    void OnCreate() override;
    void OnEnable() override;

private:
    engine::Vec2 m_place{0};
};
