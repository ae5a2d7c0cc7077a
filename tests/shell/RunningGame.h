/*
 * Owns an Application and steps it by hand, so a test can end the game and start it again over the
 * same files. The constructor prepares the data folder and the service; Start puts a new game at
 * the launch scene in place of the running one, and Launch also waits for the home screen and the
 * roster. Time passes in RunUntil, on which Run, WaitFor and Look build. Start has to come before
 * these, as m_game is null until then.
 */
#pragma once
// The whole application with its own scenes and the real service, with or without a window, which tests can restart.
#include "game/Game.h"
#include "game/backend/ozyx/UserData.h"
#include "game/progression/CharacterManager.h"
#include "game/shell/scenes/SceneController.h"
#include "game/shell/screens/ScreenController.h"
#include "tests/Patience.h"
#include "tests/PictureCheck.h"
#include "tests/TestFolder.h"
#include "tests/TestService.h"

#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/network/Http.h"
#include "engine/platform/Application.h"
#include "engine/storage/Preferences.h"

#include <gtest/gtest.h>

#include <thread>

class RunningGame : public testing::Test, protected TestService {
protected:
    RunningGame() {
        engine::SetTemplateFolder(engine::GameFolder() + "assets/templates");
        DefineGame();
        OzyX::UserData::Reset();
        m_data = FreshFolder();
        StartService();
    }
    ~RunningGame() override {
        // Order matters: first the game, so that it asks for nothing more, then up to 60 seconds
        // for requests under way, and the service after them, as they still need it.
        m_game.reset();
        engine::Http::Get().WaitForAll(60);
        StopService();
        engine::Preferences::Get().Open("");
    }

    // Ends the game that runs; its files and those of the server stay.
    void Start(bool isHeadless) {
        // The assignment below would build the new game before it destroys the old one, and the
        // two would live side by side.
        m_game.reset();
        engine::Options options = m_options;
        options.isHeadless = isHeadless;
        options.seed = 7;
        options.dataFolder = m_data;
        m_game = std::make_unique<engine::Application>(options);
        engine::World::Get().LoadScene("GameInitScene");
    }
    void Launch(bool isHeadless) {
        Start(isHeadless);
        ASSERT_TRUE(RunUntil(
            [] { return IsShown(eScreens::HomeScreen) && !CharacterManager::Instance().OwnedSuperStars().empty(); },
            60));
    }
    // Seconds are game time, patience is real time, as a busy machine answers late.
    template <class Condition>
    bool RunUntil(Condition condition, double seconds, double patience = 60) {
        const double step = m_game->GetOptions().isHeadless ? 0.02 : 0.1; // drawing takes long
        const Patience limit(patience);
        for (double time = 0; !condition(); time += step) {
            // Both limits must be over. A wait of 10 seconds without a window is given about 500
            // steps, and more as long as patience lasts.
            if (time > seconds && limit.IsOver()) return false;
            m_game->Step(step);
            // Outside races a short sleep leaves real time for the service to answer; otherwise
            // game time would run far ahead of it.
            if (SceneController::Instance && SceneController::Instance->mCurrentScene != eScenes::CommonIngameScene)
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return true;
    }
    void Run(double seconds) {
        // The condition is never met and there is no patience, so game time alone decides; the
        // false that comes back means nothing.
        RunUntil([] { return false; }, seconds, 0);
    }

    static bool IsShown(eScreens id) {
        const UIScreen* screen = ScreenController::Instance ? ScreenController::Instance->GetScreen(id) : nullptr;
        return screen && screen->GetObject().IsActive() && !engine::World::Get().IsSceneLoaded("LoadingScene");
    }
    bool WaitFor(eScreens screen, double seconds = 10) {
        return RunUntil([screen] { return IsShown(screen); }, seconds);
    }
    // With a window, saves a picture for people to look at.
    void Look(const std::string& name, double after = 2) {
        Run(after);
        if (m_game->GetOptions().isHeadless) return;
        const std::string file = engine::GameFolder() + "build/pictures/road-" + name + ".png";
        engine::MakeFolder(engine::GameFolder() + "build/pictures");
        m_game->SavePicture(file);
        // With a window this is one step of 0.1, taken before the file is read back.
        Run(0.02);
        const engine::PictureRef picture = engine::DecodePicture(engine::ReadFile(file));
        EXPECT_TRUE(picture && ShowsSomething(*picture)) << name;
    }

    // To be set before Start, which copies them and overrides isHeadless, seed and dataFolder.
    engine::Options m_options;
    std::string m_data;
    std::unique_ptr<engine::Application> m_game;
};
