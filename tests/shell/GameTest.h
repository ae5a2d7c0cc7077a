/*
 * Runs the whole game in a test, on the world, the service and the RunUntil that come from
 * BackendTest. The constructor names the template folder before DefineGame, then wires the world
 * and fixes the canvas at 1920 by 1080. A test starts with Launch or GoHome and moves on with
 * Visit, Press and Tap. These let game time pass after their input, and IsShown is the measure by
 * which the waits for a screen end.
 */
#pragma once
// The whole game without a window, with its own layouts and the real service.
#include "game/Game.h"
#include "game/progression/CharacterManager.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/LoadingCanvas.h"
#include "game/shell/scenes/SceneController.h"
#include "game/shell/screens/ScreenController.h"
#include "tests/backend/BackendTest.h"

#include "engine/core/Template.h"
#include "engine/input/Input.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Painter.h"
#include "engine/platform/Application.h"
#include "engine/storage/Files.h"

class GameTest : public BackendTest {
protected:
    GameTest() {
        engine::SetTemplateFolder(engine::GameFolder() + "assets/templates");
        DefineGame();
        engine::WireWorld(m_world);
        engine::Canvas::Resize(1920, 1080);
    }
    ~GameTest() override { m_world.Quit(); }

    void Launch() { m_world.LoadScene("GameInitScene"); }
    bool IsShown(eScreens id) const {
        const auto& screens = ScreenController::Instance;
        const UIScreen* screen = screens ? screens->GetScreen(id) : nullptr;
        const auto& veil = LoadingCanvas::Instance;
        // A screen under the veil or during loading does not count yet. Early in a launch the
        // instances may be null: without screens the answer is no, without a veil nothing covers.
        return screen && screen->GetObject().IsActive() && !m_world.IsSceneLoaded("LoadingScene") &&
               !(veil && veil->mLoadingScreen->GetObject().IsActive());
    }
    bool IsHome() const { return IsShown(eScreens::HomeScreen); }
    bool Shows(ePopupName name) { // waits for it
        return RunUntil([name] {
            const PopupManager& popups = *PopupManager::Instance;
            return popups.IsPopup() && popups.GetCurrentPopup()->m_popupName == name;
        });
    }
    // Waits for the roster, which all tests need; busy machines take long.
    void GoHome() {
        Launch();
        const auto& owned = CharacterManager::Instance().OwnedSuperStars();
        // An exception ends the test itself; an ASSERT in here would only leave GoHome and let the
        // test go on.
        if (!RunUntil([&] { return IsHome() && !owned.empty(); }, 60))
            throw std::runtime_error("the home screen was not reached");
    }

    void Run(double gameSeconds) {
        // The end is reckoned once, when the lambda is made, from game time and not from the
        // clock.
        RunUntil([this, end = m_world.m_time + gameSeconds] { return m_world.m_time >= end; });
    }
    bool Visit(eScreens id) {
        SceneController::Instance->ShowScreen(eScenes::MainMenu, id);
        return RunUntil([&] { return IsShown(id); });
    }
    // Presses a control by its name, as a finger would.
    void Press(const std::string& name) {
        engine::Input::Get().Press(name);
        Run(0.1);
    }
    void Tap(const std::string& key) {
        engine::LayOutInterface();
        engine::Input::Get().KeyChanged(key, true);
        engine::Input::Get().KeyChanged(key, false);
        Run(0.5);
    }
};
