#pragma once
// The components that interfaces are made of. Each needs a Rect on its object; tree order is drawing order.
#include "Key.h"
#include "Rect.h"
#include "engine/core/Event.h"
#include "engine/graphics/Picture.h"

#include <functional>
#include <memory>
#include <optional>
#include <typeinfo>

namespace engine {

// Draws above the other canvases with a lower order. A template's outermost object has one or hangs below one.
// One that lies in another canvas and has no order of its own (0) is drawn there, at its place in the tree.
class CanvasLayer : public Component {
public:
    int m_order = 0;
    bool m_covers = false; // hides all canvases below it: it fills the window, or shows a 3D scene of its own
    FIELDS(("order", m_order), ("covers", m_covers))
    bool IsInAnother() const;
    void OnEnable() override;
    void OnDisable() override;
};

// Opacity and touchability of all that hangs below.
class Group : public Component {
public:
    float m_alpha = 1;
    bool m_isInteractable = true, m_blocksTouches = true;
    bool m_clips = false; // shows nothing outside its rectangle
    FIELDS(("alpha", m_alpha), ("interactable", m_isInteractable), ("blocks", m_blocksTouches), ("clips", m_clips))
};

// Lets its object pop up each time it is shown: popups, rewards, new rows.
class Appear : public Component {
public:
    float m_scale = 0.8f, m_seconds = 0.28f, m_delay = 0;
    Vec2 m_from{0}; // where it comes from, counted from its place
    FIELDS(("scale", m_scale), ("seconds", m_seconds), ("delay", m_delay), ("from", m_from))
    void OnEnable() override;
    void OnDisable() override;

private:
    void Show(float part);
    struct Home {
        Vec2 position, scale;
    };
    std::optional<Home> m_home; // until it has arrived
    int m_times = 0;
};

struct FlatMesh;
struct Manner;

// Everything that is drawn and may stop a touch.
class Graphic : public Component {
public:
    Colour m_colour{1, 1, 1, 1};
    bool m_isTarget = true; // touches end here; off for decoration
    FIELDS(("colour", m_colour), ("target", m_isTarget))
    Graphic(); // loads the theme, whose colours its fields may name

    virtual void Draw(const Manner& manner, FlatMesh& mesh) const = 0;
    virtual void AddFields(Key& key) const = 0;
    virtual bool IsSpread() const { return false; }      // beyond its rectangle
    virtual bool ShowsDisabled() const { return false; } // by itself; others are dimmed on a disabled button
    mutable std::shared_ptr<FlatMesh> m_mesh;            // kept by the painter until something changes
};

// The base of each kind. It is drawn anew when one of its FIELDS changes: all that its Draw reads belongs there.
template <class Kind>
class GraphicOf : public Graphic {
    void AddFields(Key& key) const override {
        key.Add(&typeid(Kind));
        Kind::VisitFields(key, static_cast<const Kind&>(*this));
    }
};

NAMED_ENUM(FillKind, None, Right, Left, Up, Down, Ring)

// A panel, button face, bar or disc as the theme names it: look="go". Needs no picture.
class Shape : public GraphicOf<Shape> {
public:
    std::string m_look = "panel";
    FillKind m_fillKind = FillKind::None;
    float m_fill = 1;
    MORE_FIELDS(Graphic, ("look", m_look), ("fillKind", m_fillKind), ("fill", m_fill))
    void Draw(const Manner& manner, FlatMesh& mesh) const override;
    bool ShowsDisabled() const override { return true; }
};

// A symbol drawn from polygons: icon="bolt".
class Icon : public GraphicOf<Icon> {
public:
    std::string m_icon;
    bool m_hasShade = true;
    MORE_FIELDS(Graphic, ("icon", m_icon), ("shade", m_hasShade))
    void Draw(const Manner& manner, FlatMesh& mesh) const override;
};

// A picture. Without one it draws nothing.
class Image : public GraphicOf<Image> {
public:
    PictureRef m_picture;     // layouts name one of the assets folder
    Vec2 m_offset{0};         // of the picture, which repeats; in parts of it
    bool m_keepsShape = true; // fits into its rectangle
    bool m_isGrey = false;
    float m_border = 0; // 9-slice, pixels of the picture
    float m_corner = 0; // rounded, units
    FillKind m_fillKind = FillKind::None;
    float m_fill = 1;
    MORE_FIELDS(Graphic, ("path", m_picture), ("offset", m_offset), ("keepsShape", m_keepsShape), ("grey", m_isGrey),
                ("border", m_border), ("corner", m_corner), ("fillKind", m_fillKind), ("fill", m_fill))
    void Draw(const Manner& manner, FlatMesh& mesh) const override;
};

// A line through points of its rectangle, 0..1 from the lower left: maps, charts.
class Line : public GraphicOf<Line> {
public:
    std::vector<Vec2> m_points;
    float m_width = 6;
    bool m_isClosed = false;
    MORE_FIELDS(Graphic, ("points", m_points), ("width", m_width), ("closed", m_isClosed))
    Line() { m_isTarget = false; }
    void Draw(const Manner& manner, FlatMesh& mesh) const override;
};

// Particles that are drawn at their place in the tree: confetti, sparks, shine.
class Effect : public GraphicOf<Effect> {
public:
    std::string m_icon = "spark";
    std::vector<Colour> m_colours;                         // each particle takes one at random
    float m_rate = 0;                                      // a second
    int m_burst = 0;                                       // at once whenever it becomes active
    float m_seconds = 1;                                   // that a particle lives
    float m_speed = 300, m_spread = 360, m_direction = 90; // units a second, degrees
    float m_gravity = 0, m_size = 16, m_spin = 180;
    MORE_FIELDS(Graphic, ("icon", m_icon), ("colours", m_colours), ("rate", m_rate), ("burst", m_burst),
                ("seconds", m_seconds), ("speed", m_speed), ("spread", m_spread), ("direction", m_direction),
                ("gravity", m_gravity), ("size", m_size), ("spin", m_spin))
    Effect() { m_isTarget = false; }
    void Burst(int count);
    void Draw(const Manner& manner, FlatMesh& mesh) const override;
    bool IsSpread() const override { return true; }
    void OnEnable() override;
    void OnFrame() override;

private:
    struct Particle {
        Vec2 position, velocity;
        float angle, spin, age;
        Colour colour;
    };
    std::vector<Particle> m_particles;
    float m_due = 0;
};

NAMED_ENUM(Align, Left, Centre, Right)
NAMED_ENUM(Face, Title, Heavy, Text) // leaned condensed capitals, black figures, readable sentences

// Tags: <b>, <color=name or #hex>, <link=id>. Wraps at its width unless `wraps` is off; shrinks to fit if asked.
class Label : public GraphicOf<Label> {
public:
    std::string m_text;
    std::string m_term; // its text comes from the localisation and changes with the language
    Face m_face = Face::Text;
    float m_size = 30;
    Align m_align = Align::Centre;
    Align m_upright = Align::Centre; // Left = top, Right = bottom
    bool m_wraps = true, m_shrinks = true;
    bool m_fits = false; // its rectangle takes the height of the text; the width too when it does not wrap
    float m_lean = 0;    // of the letters
    float m_outline = 0; // width, as a part of the size
    Colour m_outlineColour = Hex(0x1A1030, 0.85f);
    Colour m_bottom{1, 1, 1, 0}; // fades into this one toward the bottom, unless transparent
    bool m_hasCaret = false;     // at its end, for who types into it
    Event<const std::string&> m_onLink;
    MORE_FIELDS(Graphic, ("text", m_text), ("term", m_term), ("face", m_face), ("size", m_size), ("align", m_align),
                ("upright", m_upright), ("wraps", m_wraps), ("shrinks", m_shrinks), ("fits", m_fits), ("lean", m_lean),
                ("outline", m_outline), ("outlineColour", m_outlineColour), ("bottom", m_bottom), ("caret", m_hasCaret),
                ("link", m_onLink))
    Label() { m_isTarget = false; }
    void Draw(const Manner& manner, FlatMesh& mesh) const override;
    void SetText(const std::string& text); // and forgets the term
    void SetTerm(const std::string& term);
    Vec2 Measure() const; // of the whole text in its width
    std::string FindLink(Vec2 canvasPoint) const;
    void OnCreate() override;

private:
    void Translate();
};

// Anything that can be held down. A click is down and up on the same control.
class Control : public Component {
public:
    bool m_isInteractable = true;
    bool m_isMarked = false; // a key presses it before others of the same name
    Event<> m_onDown, m_onUp, m_onClick;
    bool IsPressed() const { return m_fingers > 0; }
    bool CanBePressed() const;       // active, interactable, and so are all groups above
    void SetInteractable(bool isOn); // off also releases it if it is held
    FIELDS(("interactable", m_isInteractable), ("down", m_onDown), ("up", m_onUp), ("click", m_onClick))

    void OnDisable() override;
    virtual void PointerDown(Vec2 point);
    virtual void PointerMoved(Vec2) {}
    virtual void PointerUp(Vec2 point, bool isClick);
    // Whether it takes over a finger that moves in this direction from the button that was pressed.
    virtual bool TakesDrag(Vec2) const { return false; }

protected:
    void LetGo(); // as if all its fingers went up elsewhere

private:
    int m_fingers = 0;
};

class Button : public Control { // moves and darkens under the finger by itself
public:
    Colour m_tint{1, 1, 1, 1};
    float m_pressedScale = 0.95f;
    std::string m_sound = "tap"; // "", "tap" or "back"; the game plays it
    static inline std::function<void(Button&)> s_onSound;
    MORE_FIELDS(Control, ("tint", m_tint), ("pressedScale", m_pressedScale), ("sound", m_sound))
    void Click();                              // as a touch would, from code
    float GetDepth() const { return m_depth; } // how far it is pressed in: 0..1, a little beyond when it springs back
    void PointerUp(Vec2 point, bool isClick) override;
    void OnFrame() override;

private:
    float m_depth = 0, m_speed = 0;
};

class Toggle : public Button {
public:
    bool m_isOn = false;
    std::string m_group;  // one of a group is on
    Maybe<Object> m_mark; // shown while it is on
    Event<bool> m_onChange;
    void Set(bool isOn);
    void SetQuietly(bool isOn); // no event
    MORE_FIELDS(Button, ("on", m_isOn), ("group", m_group), ("mark", m_mark), ("change", m_onChange))
    void PointerUp(Vec2 point, bool isClick) override;
    void OnEnable() override;

private:
    void Show();
    std::vector<Toggle*> FindOthers() const;
};

class Slider : public Control {
public:
    float m_value = 0, m_low = 0, m_high = 1;
    bool m_isWhole = false;
    Maybe<Shape> m_bar;
    Maybe<Rect> m_knob;
    Event<float> m_onChange;
    void Set(float value);
    void SetQuietly(float value);
    MORE_FIELDS(Control, ("value", m_value), ("low", m_low), ("high", m_high), ("whole", m_isWhole), ("bar", m_bar),
                ("knob", m_knob), ("change", m_onChange))
    void PointerDown(Vec2 point) override;
    void PointerMoved(Vec2 point) override;
    bool TakesDrag(Vec2) const override { return true; }
    void OnEnable() override;

private:
    float Fit(float value) const;
    void Show();
};

class TextInput : public Control {
public:
    Ref<Label> m_label;
    Maybe<Label> m_hint;
    std::string m_text;
    int m_limit = 0; // letters, for typing and pasting; 0 = none
    Event<const std::string&> m_onChange, m_onSubmit;
    void Set(const std::string& text);
    bool HasFocus() const;
    MORE_FIELDS(Control, ("label", m_label), ("hint", m_hint), ("text", m_text), ("limit", m_limit),
                ("change", m_onChange), ("submit", m_onSubmit))
    static TextInput* GetFocused();
    void Focus(bool isOn);
    void PointerUp(Vec2 point, bool isClick) override;
    void Type(const std::string& text);
    void Erase();
    void Submit();
    void OnFrame() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Show();
    bool m_isChanging = false;
};

} // namespace engine
