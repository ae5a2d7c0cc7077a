#pragma once
// Fingers, mouse and keys. Positions are canvas units, y up.
#include "engine/core/Event.h"
#include "engine/core/Maths.h"

#include <string>
#include <vector>

namespace engine {

struct Touch {
    enum class Phase { Began, Moved, Stationary, Ended, Cancelled };
    int finger = 0; // the mouse is -1
    Phase phase = Phase::Began;
    Vec2 position{0}, change{0};
};

class Input {
public:
    static Input& Get();
    const std::vector<Touch>& GetTouches() const { return m_touches; }
    Vec2 GetPointer() const { return m_pointer; }
    float GetWheel() const { return m_wheel; }
    bool IsButtonHeld(int button = 0) const;
    bool IsOverInterface(int finger = -1) const;
    bool m_isMultiTouch = true;
    Vec3 GetAcceleration() const { return {0, 0, 0}; } // a PC has none

    // A key presses an on-screen button: its pointer down, up and click, while a finger could press it.
    // `button` is the name of the button's object.
    void BindKey(const std::string& key, const std::string& button);
    Event<> m_onBack; // Escape, when it is released

    // What a window or a test feeds in.
    void TouchBegan(int finger, Vec2 position);
    void TouchMoved(int finger, Vec2 position);
    void TouchEnded(int finger, Vec2 position);
    void Wheel(float steps);
    void KeyChanged(const std::string& key, bool isDown); // SDL's names: "Left", "A", "Space"
    void TextTyped(const std::string& text);
    void ReleaseAll(); // the window lost its focus
    // Presses and releases a control as a finger would; false when none could, and says why in the log.
    bool Press(const std::string& name);
    void EndFrame();

private:
    std::vector<Touch> m_touches;
    Vec2 m_pointer{0};
    float m_wheel = 0;
};

} // namespace engine
