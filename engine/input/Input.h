#pragma once
// Fingers, mouse and keys. Positions are canvas units, y up.
#include "engine/core/Event.h"
#include "engine/core/Maths.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace engine {

class Control;
class Object;

// For how long after a press another one is the second half of a double press, in seconds.
inline constexpr double DoublePress = 0.4;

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
    // The mouse's left button or any finger.
    bool IsButtonHeld() const;
    bool IsButtonPressed() const;  // in this frame
    bool IsButtonReleased() const; // in this frame
    bool IsOverInterface(int finger = -1) const;
    bool m_isMultiTouch = true;
    float GetAxis(std::string_view name) const;        // "Horizontal", "Vertical": -1 to 1, by arrows or letters
    Vec3 GetAcceleration() const { return {0, 0, 0}; } // a PC has none

    // The key presses an on-screen button whenever a finger could: pointer down, up and click. `button` is the name of
    // the button's object, or how it begins ("Day*"); of several, with commas between them, the first that could be
    // pressed. Among buttons of the same name a marked one comes first.
    void BindKey(const std::string& key, const std::string& button);
    std::string FindKey(const std::string& button) const; // the one with the shortest name; empty if none
    bool HasFingers() const { return m_hasFingers; }      // the player used a finger last, not mouse or keys
    Event<> m_onBack;                                     // Escape, when it is released

    // Within a click: it follows another one on the same control so soon that the player means one press.
    bool IsDoublePress() const { return m_isDoublePress; }

    // What a window or a test feeds in. The second half of a double press does nothing where the first has brought
    // another control: players would pay, or close something, without having seen it.
    void TouchBegan(int finger, Vec2 position);
    void TouchMoved(int finger, Vec2 position);
    void TouchEnded(int finger, Vec2 position);
    void Wheel(float steps);
    void KeyChanged(const std::string& key, bool isDown); // SDL's names: "Left", "A", "Space"; repeats too
    void TextTyped(const std::string& text);
    void ReleaseAll(); // the window lost its focus
    void PressHeld();  // once a control can be pressed: by fingers and keys that have been held since before
    // Where a finger could press a control, after scrolling it into view; says in the log why none could. A name may
    // tell where it stands: "HomeScreen/Play".
    std::optional<Vec2> FindPlace(const std::string& name);
    bool Press(const std::string& name); // and releases it; false when no finger could
    void EndFrame();

    void Forget(const Control& control); // the control has dropped its touches by itself

private:
    struct Hold { // a finger, or a key, on the interface
        int finger = 0;
        Ref<Object> object;   // what it touched first
        Ref<Control> control; // what it holds now
        Vec2 start{0};
        bool isDragging = false, isTaken = false; // moved further than a tremble; drags a control
    };
    struct Binding {
        int finger; // the key's own: others may be bound while it is held
        std::string button;
    };
    Touch* FindTouch(int finger);
    void Begin(int finger, Vec2 point);
    void Move(int finger, Vec2 point);
    void End(int finger, Vec2 point, bool mayClick);
    void PressKey(const Binding& binding);
    void ReleaseHidden();

    std::vector<Touch> m_touches;
    std::vector<int> m_endNext; // fingers that came and went within one frame
    std::vector<Hold> m_holds;
    std::map<std::string, Binding> m_bindings; // by key
    std::vector<std::string> m_keys;           // held down
    Vec2 m_pointer{0};
    bool m_hasFingers = false, m_isDoublePress = false;
    float m_wheel = 0;
};

} // namespace engine
