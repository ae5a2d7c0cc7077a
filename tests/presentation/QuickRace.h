#pragma once
// The quick race with its whole screen, stepped by hand without a window.
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/platform/Application.h"
#include "game/Game.h"
#include "game/presentation/hud/UiGameplay.h"
#include "game/race/AllVehicleManager.h"

#include <stdexcept>

inline void Step(engine::World& world, double seconds) {
    for (double passed = 0; passed < seconds - 1e-6; passed += 0.02) {
        world.Frame(0.02);
        engine::Input::Get().EndFrame();
        world.EndFrame();
    }
}
// Steps until the condition holds; false if it still doesn't after that many seconds.
template <class Condition>
bool StepUntil(engine::World& world, Condition condition, double seconds = 60) {
    for (const double end = world.m_time + seconds; !condition(); Step(world, 0.02))
        if (world.m_time >= end) return false;
    return true;
}

// Before the countdown; a message tells who wins.
inline bool IsArenaShown() { return UiGameplay::instance && UiGameplay::instance->m_tutorialParent->IsActive(); }
inline bool IsRacing() { return AllVehicleManager::SharedInstance()->m_gamePlayState == GAMEPLAYSTATE::eRACE; }

// Loads the race and steps until it has got that far.
inline AllVehicleManager& Begin(engine::World& world, bool (*condition)() = &IsRacing) {
    DefineGame();
    engine::SetTemplateFolder(engine::GameFolder() + "assets/templates");
    world.LoadScene("QuickRace");
    Step(world, 0.02); // another race may run until then
    if (!StepUntil(world, [&] { return AllVehicleManager::SharedInstance() && condition(); }))
        throw std::runtime_error("the race did not get there");
    return *AllVehicleManager::SharedInstance();
}
