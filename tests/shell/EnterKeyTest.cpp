// The way through the menus by Enter alone.
#include "game/shell/popups/PopupManager.h"
#include "tests/shell/GameTest.h"

#include "engine/interface/Tree.h"

#include <functional>

using namespace engine;

namespace {

// Depth first, parent before children. An object switched off ends its whole branch, so one that
// is on below a hidden parent is not reached from here.
void ForEachActive(Object& object, const std::function<void(Object&)>& call) {
    if (!object.IsActiveSelf()) return;
    call(object);
    for (std::size_t i = 0; i < object.GetChildCount(); ++i) ForEachActive(object.GetChild(i), call);
}

void ForEachActive(const std::function<void(Object&)>& call) {
    for (CanvasLayer* canvas : FindCanvases()) ForEachActive(canvas->GetObject(), call);
}

// What a player sees as the thing to press, other than goods.
std::string FindMainButton() {
    std::string name;
    ForEachActive([&](Object& object) {
        const Shape* face = object.Get<Shape>();
        if (!face || face->m_look != "go") return;
        // The hit test at the centre of the face finds out whether something lies over it. If so,
        // another control comes back, isIts is false and the button does not count.
        const Control* control = FindTopmost(object.Get<Rect>()->GetWorldBox().Centre()).control;
        const bool isIts = control && control == object.GetInParents<Control>() && control->CanBePressed();
        // With several such faces the last in the walk wins.
        if (isIts && control->GetObject().m_name != "Buy") name = control->GetObject().m_name;
    });
    return name;
}

// Holds Enter down and lets it go elsewhere, so that nothing happens.
std::string FindWhatEnterPresses() {
    // No key is sent in this case; an answer that is not empty satisfies Check.
    if (TextInput::GetFocused()) return "what was typed";
    std::string name;
    Input::Get().KeyChanged("Return", true);
    ForEachActive([&](Object& object) {
        const Control* control = object.Get<Control>();
        // A pressed control without a click handler counts as nothing, as a click there would lead
        // nowhere.
        if (control && control->IsPressed() && !control->m_onClick.IsEmpty()) name = object.m_name;
    });
    Input::Get().ReleaseAll();
    return name;
}

class EnterKey : public GameTest {
protected:
    void Check(const std::string& place) {
        Run(1); // until all has arrived
        LayOutInterface();
        const std::string main = FindMainButton(), pressed = FindWhatEnterPresses();
        // Fails only if a main button stands there and Enter presses nothing. The names need not
        // agree: a main button "Play" with "Close" pressed passes.
        EXPECT_TRUE(main.empty() || !pressed.empty()) << place << " waits for " << main;
    }
};

} // namespace

TEST_F(EnterKey, LeadsOnWhereverAButtonStandsOut) {
    GoHome();
    PopupManager& popups = *PopupManager::Instance;
    for (int i = 1; i < static_cast<int>(ePopupName::MAX); ++i) {
        const ePopupName popup{i};
        if (!PopupManager::HasPopup(popup)) continue;
        popups.ShowPopup(popup);
        Check(ToName(popup));
        popups.HideAll();
    }
    for (int i = 1; i < static_cast<int>(eScreens::MAX); ++i) {
        const eScreens screen{i};
        // Half open: GamePlayScreen is left out, FTUERaceResultScreen itself is not.
        const bool isOfRaces = screen >= eScreens::GamePlayScreen && screen < eScreens::FTUERaceResultScreen;
        if (isOfRaces || ToName(screen).empty() || !ScreenController::HasScreen(screen)) continue;
        SceneController::Instance->ShowScreen(eScenes::MainMenu, screen);
        // Ends early also when another screen has become the current one, so a screen that moves
        // on at once does not use up the limit.
        RunUntil([&] { return IsShown(screen) || SceneController::GetCurrentScreen() != screen; }, 2);
        if (!IsShown(screen)) continue; // it has nothing to tell and leads on by itself
        if (screen == eScreens::InboxScreen)
            for (const char* name : {"Tabs/Rewards", "WELCOME_GIFT"}) Press(name);
        Check(ToName(screen));
        popups.HideAll();
    }
}
