#pragma once
// A word or number that slams onto the screen, stays a moment and leaves. Then it hides its object.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/core/Maths.h"

#include <optional>

class FeedbackSign : public engine::Component { // needs a Rect and a Group on its object
public:
    float m_seconds = 0.9f;
    float m_rise = 100;  // units, while it leaves
    float m_slam = 1.9f; // its size at first
    FIELDS(("seconds", m_seconds), ("rise", m_rise), ("slam", m_slam))

    void Show(); // in its own place; restarts if it is shown
    void ShowAt(engine::Vec2 place);
    engine::Vec2 GetHome();                           // its own place
    engine::Vec2 GetPlace() const { return m_place; } // where it stands before it leaves
    void OnFrame() override;

private:
    void Pose();
    std::optional<engine::Vec2> m_home;
    engine::Vec2 m_place{0};
    float m_time = 0;
};

class Heartbeat : public engine::Component { // pulses while it is shown
public:
    void OnFrame() override;
};
