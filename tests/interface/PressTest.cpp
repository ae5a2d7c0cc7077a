// Which control receives a press, and when it counts as a click.
#include "InterfaceTest.h"

using namespace engine;

namespace {

// Drives m_input with touches, keys and typed text, and reads the outcome mostly from one log.
// Buttons made by AddButton append their name with v for down, ^ for up and ! for a click, so an
// expected text fixes the order of events as well as their count. Take empties that log, so an
// expectation sees only what came since the last Take. Frames run only when a test calls for them,
// which lets it place several events inside one frame or a known time apart.
class PressTest : public InterfaceTest {
protected:
    Button& AddButton(const std::string& name, Object* parent, Vec2 at = {0, 0}) {
        Button& button = Add<Button>(name, parent, at, {200, 100});
        // The handlers outlive this call, so they hold their own copy of name; a reference to the
        // parameter would dangle by the first press.
        button.m_onDown.Add(&button, [this, name] { m_log += name + "v "; });
        button.m_onUp.Add(&button, [this, name] { m_log += name + "^ "; });
        button.m_onClick.Add(&button, [this, name] { m_log += name + "! "; });
        return button;
    }
    // The exchange hands out the log and leaves it empty in one step.
    std::string Take() { return std::exchange(m_log, {}); }
    std::string PressQuickly(Vec2 point) { // a tenth of a second before the next press
        m_input.TouchBegan(0, point);
        m_input.TouchEnded(0, point);
        Frame(0.1);
        return Take();
    }
    std::string m_log;
};

// Later siblings lie above earlier ones, so each cover is added after "low" at the same spot, and
// low answers again only once that cover is hidden or lets touches through.
TEST_F(PressTest, TopmostTakesThePressAndBlocks) {
    Button& low = AddButton("low", m_canvas);
    const Vec2 middle = MiddleOf(low);
    Tap(middle);
    EXPECT_EQ(Take(), "lowv low^ low! ");

    Button& high = AddButton("high", m_canvas);
    Tap(middle);
    EXPECT_EQ(Take(), "highv high^ high! ");
    high.SetInteractable(false); // still in the way
    Tap(middle);
    EXPECT_EQ(Take(), "");
    high.GetObject().SetActive(false);

    Shape& panel = Add<Shape>("panel", m_canvas, {0, 0}, {500, 500});
    Tap(middle);
    EXPECT_EQ(Take(), "");
    // Pressing by name is refused under the same cover that stops a finger, and it says so by its
    // result.
    EXPECT_FALSE(m_input.Press("low"));
    panel.m_isTarget = false;
    Tap(middle);
    EXPECT_EQ(Take(), "lowv low^ low! ");

    // A higher order covers, even earlier in the tree.
    auto& popups = Add<CanvasLayer>("Popups", nullptr, {0, 0}, {0, 0}, Place::Fill);
    popups.m_order = 10;
    // As first sibling this layer would lie below everything else if the tree alone decided; only
    // its order of 10 puts it on top.
    popups.GetObject().SetSiblingIndex(0);
    Add<Shape>("dim", &popups.GetObject(), {0, 0}, {0, 0}, Place::Fill);
    Tap(middle);
    EXPECT_EQ(Take(), "");
    // The group sits on the layer, yet it is "dim", a child of it, that now lets the touch
    // through.
    popups.GetObject().Add<Group>().m_blocksTouches = false;
    Tap(middle);
    EXPECT_EQ(Take(), "lowv low^ low! ");

    // A group switched off on the canvas reaches down to low, whose own setting has not changed.
    m_canvas->Add<Group>().m_isInteractable = false;
    Tap(middle);
    EXPECT_EQ(Take(), "");
}

// The click on "buy" puts "pay" right on top of it. A second press 0.1 seconds later and about 11
// units away finds a button that wasn't there for the first one, and is swallowed. At 1050 the
// finger is 80 or more units away and still on the 200 wide button, which spans 860 to 1060, so
// that press counts.
TEST_F(PressTest, ADoublePressReachesNothingThatItsFirstHalfHasBrought) {
    Button& buy = AddButton("buy", m_canvas);
    buy.m_onClick.Add(m_canvas, [this] { AddButton("pay", m_canvas); });
    EXPECT_EQ(PressQuickly({960, 540}), "buyv buy^ buy! ");
    EXPECT_EQ(PressQuickly({970, 545}), "") << "a finger doesn't hit the same spot";
    EXPECT_EQ(PressQuickly({1050, 540}), "payv pay^ pay! ") << "somewhere else";
    EXPECT_EQ(PressQuickly({1050, 540}), "payv pay^ pay! ") << "the same button, again and again";
    // Hiding "pay" uncovers "buy" under the finger, which is as much a change as a new button: the
    // next quick press there is swallowed too.
    m_canvas->Find("pay")->SetActive(false);
    EXPECT_EQ(PressQuickly({1050, 540}), "");
    // Only the clock moves on here. Once the time of a double press is over, the same spot reaches
    // "buy" again.
    m_world.m_realTime += DoublePress;
    EXPECT_EQ(PressQuickly({1050, 540}), "buyv buy^ buy! ");
}

// The counterpart of the test before: both presses are quick and only 20 units apart, but nothing
// has appeared in between. The small button spans 1000 to 1040, so 990 meets the card and 1010 the
// upgrade.
TEST_F(PressTest, AQuickSecondPressReachesAButtonThatWasThereBefore) {
    Button& card = AddButton("card", m_canvas);
    Button& upgrade = AddButton("upgrade", &card.GetObject(), {60, 0});
    RectOf(upgrade).m_size = {40, 40};
    EXPECT_EQ(PressQuickly({990, 540}), "cardv card^ card! ");
    EXPECT_EQ(PressQuickly({1010, 540}), "upgradev upgrade^ upgrade! ");
}

TEST_F(PressTest, ClickIsDownAndUpOnTheSameButton) {
    Button& a = AddButton("a", m_canvas, {-300, 0});
    Button& b = AddButton("b", m_canvas, {300, 0});
    Add<Icon>("mark", &a.GetObject(), {0, 0}, {50, 50}); // a touch on a child belongs to the button

    m_input.TouchBegan(0, MiddleOf(a));
    m_input.TouchBegan(1, MiddleOf(b)); // fingers press independently
    // Finger 0 slides from a to b and lifts there. That gives a its up without a click, and b
    // stays down, as it belongs to finger 1.
    m_input.TouchMoved(0, MiddleOf(b));
    m_input.TouchEnded(0, MiddleOf(b));
    m_input.TouchEnded(1, MiddleOf(b));
    EXPECT_EQ(Take(), "av bv a^ b^ b! ");
    Frame();

    m_input.TouchBegan(0, MiddleOf(a));
    // A press survives a change of parent: the button still gets its up and its click.
    a.GetObject().SetParent(&Add<Shape>("other", m_canvas, {0, 0}, {800, 800}).GetObject());
    m_input.TouchEnded(0, MiddleOf(a));
    EXPECT_EQ(Take(), "av a^ a! ");
    Frame();

    m_input.m_isMultiTouch = false;
    m_input.TouchBegan(0, MiddleOf(a));
    m_input.TouchBegan(1, MiddleOf(a));
    // Switched back on before finger 1 lifts, so that its end would be heard if its beginning had
    // been taken. The log shows finger 0 alone, which is still down.
    m_input.m_isMultiTouch = true;
    m_input.TouchEnded(1, MiddleOf(a));
    EXPECT_EQ(Take(), "av ");
}

// The same finger ends one touch and begins the next without a frame in between. The down of the
// second is already in the log that Take throws away, so what remains to be seen is that clearing
// the first touch at the frame's end doesn't let go of the second.
TEST_F(PressTest, SecondPressWithinAFrameIsHeldUntilItsEnd) {
    const Vec2 middle = MiddleOf(AddButton("a", m_canvas));
    m_input.TouchBegan(0, middle);
    m_input.TouchEnded(0, middle);
    m_input.TouchBegan(0, middle);
    Take();
    Frame();
    EXPECT_TRUE(m_input.IsButtonHeld());
    Frame();
    m_input.TouchEnded(0, middle);
    EXPECT_EQ(Take(), "a^ a! ");
}

TEST_F(PressTest, WhatIsHiddenOrDisabledLetsGo) {
    Button& button = AddButton("b", m_canvas);
    Object& object = button.GetObject();
    // Each way is a pair: what makes the button let go, and what puts things back for the next
    // round. "destroyed" has to be last, since the lambdas before it use the button and its
    // object.
    const std::pair<const char*, std::pair<std::function<void()>, std::function<void()>>> ways[] = {
        {"hidden", {[&] { object.SetActive(false); }, [&] { object.SetActive(true); }}},
        {"parent hidden", {[&] { m_canvas->SetActive(false); }, [&] { m_canvas->SetActive(true); }}},
        {"not interactable", {[&] { button.SetInteractable(false); }, [&] { button.SetInteractable(true); }}},
        {"focus lost", {[&] { m_input.ReleaseAll(); }, [] {}}},
        {"group off",
         {[&] {
              m_canvas->Add<Group>().m_isInteractable = false;
              // The group's flag is a plain field, so a frame passes before the log is read; the
              // other ways are expected to act at once.
              Frame();
          },
          [&] { m_canvas->Get<Group>()->m_isInteractable = true; }}},
        {"destroyed", {[&] { m_world.Destroy(&object); }, [] {}}},
    };
    for (const auto& [name, way] : ways) {
        m_input.TouchBegan(0, {960, 540});
        way.first();
        // An up without a click. The finger is still on the glass then, and its later lift must
        // add nothing, even with the button back in place.
        EXPECT_EQ(Take(), "bv b^ ") << name;
        way.second();
        m_input.TouchEnded(0, {960, 540});
        EXPECT_EQ(Take(), "") << name;
        Frame();
    }
}

// Destroying the button inside its own down handler releases it on the spot, so b^ stands between
// bv and rest. The handler after it still runs, and no click follows.
TEST_F(PressTest, HandlersMayDestroyTheirButton) {
    Button& button = AddButton("b", m_canvas);
    button.m_onDown.Add(m_canvas, [&] { m_world.Destroy(&button.GetObject()); });
    button.m_onDown.Add(m_canvas, [&] { m_log += "rest "; });
    Tap({960, 540});
    EXPECT_EQ(Take(), "bv b^ rest ");
}

// Two keys can hold one button together. The down comes with the first key and the up with the
// last, but each key that is let go clicks, so the log has one down, one up and two clicks.
TEST_F(PressTest, KeysPressWhatAFingerCouldPress) {
    Button& brake = AddButton("Brake", m_canvas);
    m_input.BindKey("S", "Brake");
    m_input.BindKey("Down", "Brake");
    m_input.KeyChanged("S", true);
    m_input.KeyChanged("S", true); // a repeat
    m_input.KeyChanged("Down", true);
    m_input.KeyChanged("S", false);
    EXPECT_TRUE(brake.IsPressed());
    m_input.KeyChanged("Down", false);
    EXPECT_EQ(Take(), "Brakev Brake! Brake^ Brake! ");

    m_input.KeyChanged("S", true);
    // New bindings while S is held must not cut it off from the button it pressed, or the brake
    // would stay down.
    m_input.BindKey("A", "SteerLeft"); // a race begins meanwhile
    m_input.KeyChanged("S", false);
    EXPECT_EQ(Take(), "Brakev Brake^ Brake! ");

    m_input.KeyChanged("S", true);
    // Letting go of everything gives an up but no click, as with touches.
    m_input.ReleaseAll();
    EXPECT_EQ(Take(), "Brakev Brake^ ");

    Shape& pause = Add<Shape>("PauseMenu", m_canvas, {0, 0}, {0, 0}, Place::Fill);
    m_input.KeyChanged("S", true);
    m_input.KeyChanged("S", false);
    EXPECT_EQ(Take(), "");
    m_world.Destroy(&pause.GetObject());

    int backs = 0;
    m_input.m_onBack.Add(m_canvas, [&] { ++backs; });
    // Going back happens when the key is released, not when it goes down.
    m_input.KeyChanged("Escape", true);
    EXPECT_EQ(backs, 0);
    m_input.KeyChanged("Escape", false);
    EXPECT_EQ(backs, 1);
}

TEST_F(PressTest, TouchesLiveThroughTheirPhases) {
    // The numbers as seen here: 0 for a touch that has just begun, 1 for a moved one, 2 for one
    // that lay still, 3 for an ended one, and -1 when there is none.
    const auto phase = [&] {
        return m_input.GetTouches().empty() ? -1 : static_cast<int>(m_input.GetTouches()[0].phase);
    };
    m_input.TouchBegan(0, {10, 10});
    m_input.TouchMoved(0, {15, 10});
    // A move in the frame of the beginning doesn't hide that beginning.
    EXPECT_EQ(phase(), 0);
    Frame();
    EXPECT_EQ(phase(), 2);
    m_input.TouchMoved(0, {20, 10});
    EXPECT_EQ(phase(), 1);
    EXPECT_EQ(m_input.GetTouches()[0].change.x, 5);
    m_input.TouchEnded(0, {20, 10});
    EXPECT_EQ(phase(), 3);
    Frame();
    EXPECT_EQ(phase(), -1);
    m_input.TouchBegan(0, {10, 10}); // within one frame: both are seen
    m_input.TouchEnded(0, {10, 10});
    // The end waits for the next frame, so code that looks once a frame meets both the beginning
    // and the end.
    EXPECT_EQ(phase(), 0);
    Frame();
    EXPECT_EQ(phase(), 3);
    Frame();
    EXPECT_EQ(phase(), -1);
}

// Pressing b turns a off before b goes on. The second press on a leaves no trace in the changes,
// as a group never loses its last active toggle by a press.
TEST_F(PressTest, TogglesOfAGroup) {
    std::string changes;
    std::vector<Toggle*> tabs;
    for (const std::string name : {"a", "b"}) {
        auto& tab = Add<Toggle>(name, m_canvas, {name == "a" ? -200 : 200, 0}, {100, 100});
        tab.m_group = "tabs";
        tab.m_onChange.Add(&tab, [&changes, name](bool isOn) { changes += name + (isOn ? "+ " : "- "); });
        tabs.push_back(&tab);
    }
    m_input.Press("a");
    m_input.Press("a"); // one must stay on
    m_input.Press("b");
    EXPECT_EQ(changes, "a+ a- b+ ");
    // Quiet goes for the whole group: b is switched off as well, and neither of them reports it.
    tabs[0]->SetQuietly(true);
    EXPECT_FALSE(tabs[1]->m_isOn);
    EXPECT_EQ(changes, "a+ a- b+ ");
}

// The slider is 400 wide around 960, so it runs from 760 to 1160. A touch at 960 is half of 10,
// hence 5; 1082 gives 8.05 and 1086 gives 8.15, both 8, so the second isn't reported; 5000 is held
// to 10. Set(10) changes nothing and stays silent, and Set(-3) ends at 0.
TEST_F(PressTest, SlidersFollowTheFinger) {
    auto& slider = Add<Slider>("s", m_canvas, {0, 0}, {400, 50});
    slider.m_high = 10;
    slider.m_isWhole = true;
    std::vector<float> values;
    slider.m_onChange.Add(&slider, [&](float value) { values.push_back(value); });
    m_input.TouchBegan(0, {960, 540});
    m_input.TouchMoved(0, {1082, 540});
    m_input.TouchMoved(0, {1086, 700}); // outside, and the same whole value
    m_input.TouchMoved(0, {5000, 540});
    m_input.TouchEnded(0, {5000, 540});
    slider.Set(10);
    slider.Set(-3);
    EXPECT_EQ(values, (std::vector<float>{5, 8, 10, 0}));
}

TEST_F(PressTest, TypingKeepsToItsLimitAndIsNoButton) {
    AddButton("Brake", m_canvas, {0, 300});
    m_input.BindKey("S", "Brake");
    auto& label = Add<Label>("label", m_canvas, {0, -300}, {400, 60});
    Object& form = Add<Group>("form", m_canvas, {0, 0}, {800, 800}).GetObject();
    // Hidden while it is put together, so the field has its label and limit by the time it becomes
    // active.
    form.SetActive(false);
    auto& field = Add<TextInput>("field", &form, {0, 0}, {400, 60});
    field.m_label = &label;
    field.m_limit = 5;
    form.SetActive(true);
    int changes = 0;
    field.m_onChange.Add(&field, [&](const std::string& text) {
        ++changes;
        if (text == "x") field.Set("y"); // is not called again for its own text
    });
    m_input.Press("field");
    EXPECT_TRUE(field.HasFocus());
    // The line break is dropped. The limit counts characters, not bytes: Z, o, ë, é and b make
    // five, though they take seven bytes in UTF-8, and c and d no longer fit.
    m_input.TextTyped("Zo\në");
    // S is bound to the brake, but a field with focus keeps the key to itself; the empty log
    // further down shows it.
    m_input.KeyChanged("S", true);
    m_input.KeyChanged("S", false);
    m_input.TextTyped("ébcd");
    EXPECT_EQ(field.m_text, "Zoëéb");
    EXPECT_EQ(label.m_text, "Zoëéb");
    m_input.KeyChanged("Backspace", true);
    // A repeat without a release deletes again, unlike a repeated key on a button. Each deletion
    // takes a whole character, so é goes with both its bytes.
    m_input.KeyChanged("Backspace", true);
    EXPECT_EQ(field.m_text, "Zoë");
    EXPECT_EQ(Take(), "");
    changes = 0;
    field.Set("x");
    EXPECT_EQ(field.m_text, "y");
    EXPECT_EQ(changes, 1);
    Tap({10, 10});
    EXPECT_FALSE(field.HasFocus());
}

} // namespace
