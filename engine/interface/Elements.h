#pragma once
// What interfaces are made of. Each stands beside a Rect on its object; tree order is drawing order.
#include "Rect.h"
#include "engine/graphics/Picture.h"

#include <functional>

namespace engine {

// Draws above the other canvases with a lower order. A template's outermost object has one or hangs below one.
class CanvasLayer : public Component {
public:
    int m_order = 0;
    FIELDS(("order", m_order))
};

// Multiplied down the tree.
class Group : public Component {
public:
    float m_alpha = 1;
    bool m_isInteractable = true, m_blocksTouches = true;
    FIELDS(("alpha", m_alpha), ("interactable", m_isInteractable), ("blocks", m_blocksTouches))
};

// Everything that is drawn and may stop a touch.
class Graphic : public Component {
public:
    Colour m_colour{1, 1, 1, 1};
    bool m_isTarget = true; // touches end here; off for decoration
    FIELDS(("colour", m_colour), ("target", m_isTarget))
};

NAMED_ENUM(FillKind, None, Right, Left, Up, Down, Ring)

// A panel, button face, bar or disc as the theme names it: look="go". Needs no picture.
class Shape : public Graphic {
public:
    std::string m_look = "panel";
    FillKind m_fillKind = FillKind::None;
    float m_fill = 1;
    MORE_FIELDS(Graphic, ("look", m_look), ("fillKind", m_fillKind), ("fill", m_fill))
};

// A symbol drawn from polygons: icon="bolt".
class Icon : public Graphic {
public:
    std::string m_icon;
    bool m_hasShade = true;
    MORE_FIELDS(Graphic, ("icon", m_icon), ("shade", m_hasShade))
};

// A picture. Without one it draws nothing.
class Image : public Graphic {
public:
    PictureRef m_picture;
    std::string m_path; // a picture of the assets folder
    bool m_keepsShape = true; // fits into its rectangle
    bool m_isGrey = false;
    float m_border = 0; // 9-slice, pixels of the picture
    float m_corner = 0; // rounded, units
    FillKind m_fillKind = FillKind::None;
    float m_fill = 1;
    Vec2 m_uvOffset{0}, m_uvSize{1}; // repeats beyond 0..1
    MORE_FIELDS(Graphic, ("path", m_path), ("keepsShape", m_keepsShape), ("grey", m_isGrey), ("border", m_border),
                ("corner", m_corner), ("fillKind", m_fillKind), ("fill", m_fill))
};

NAMED_ENUM(Align, Left, Centre, Right)
NAMED_ENUM(Face, Title, Heavy, Text) // leaned condensed capitals, black figures, readable sentences

// Tags: <b>, <color=name or #hex>, <link=id>. Wraps at its width unless `wraps` is off; shrinks to fit if asked.
class Label : public Graphic {
public:
    std::string m_text;
    std::string m_term; // its text comes from the localisation and changes with the language
    Face m_face = Face::Text;
    float m_size = 30;
    Align m_align = Align::Centre;
    Align m_upright = Align::Centre; // Left = top, Right = bottom
    bool m_wraps = true, m_shrinks = true;
    float m_lean = 0;      // of the letters
    float m_outline = 0;   // parts of the size
    Event<const std::string&> m_onLink;
    MORE_FIELDS(Graphic, ("text", m_text), ("term", m_term), ("face", m_face), ("size", m_size), ("align", m_align),
                ("upright", m_upright), ("wraps", m_wraps), ("shrinks", m_shrinks), ("lean", m_lean),
                ("outline", m_outline), ("link", m_onLink))
    Label() { m_isTarget = false; }
    void SetText(const std::string& text); // and forgets the term
    void SetTerm(const std::string& term);
    Vec2 Measure() const; // of the whole text in its width
    void OnCreate() override;
};

// Anything that can be held down. A click is down and up on the same control.
class Control : public Component {
public:
    bool m_isInteractable = true;
    Event<> m_onDown, m_onUp, m_onClick;
    bool IsPressed() const { return m_fingers > 0; }
    bool CanBePressed() const; // active, interactable, and so are all groups above
    void SetInteractable(bool isOn); // sends the pointer up of a held one
    FIELDS(("interactable", m_isInteractable), ("down", m_onDown), ("up", m_onUp), ("click", m_onClick))

    void OnDisable() override;
    virtual void PointerDown(Vec2 point);
    virtual void PointerMoved(Vec2) {}
    virtual void PointerUp(Vec2 point, bool isClick);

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
    void Click(); // as a touch would, from code
};

class Toggle : public Control {
public:
    bool m_isOn = false;
    std::string m_group; // of a group one is on
    Maybe<Object> m_mark; // shown while it is on
    Event<bool> m_onChange;
    void Set(bool isOn);
    void SetQuietly(bool isOn); // no event
    MORE_FIELDS(Control, ("on", m_isOn), ("group", m_group), ("mark", m_mark), ("change", m_onChange))
    void PointerUp(Vec2 point, bool isClick) override;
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
    void PointerUp(Vec2 point, bool isClick) override;
    void Type(const std::string& text);
    void Erase();
    void Submit();
};

} // namespace engine
