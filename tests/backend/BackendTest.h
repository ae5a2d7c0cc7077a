#pragma once
// A world without a window and the real service behind it.
#include "engine/core/World.h"
#include "engine/network/Http.h"
#include "engine/storage/Preferences.h"
#include "game/backend/ozyx/EventRequest.h"
#include "game/backend/ozyx/UserData.h"
#include "tests/Patience.h"
#include "tests/TestFolder.h"
#include "tests/TestService.h"

#include <gtest/gtest.h>

#include <thread>

class BackendTest : public testing::Test, protected TestService {
protected:
    BackendTest() {
        engine::Preferences::Get().Open(m_folder + "preferences.json");
        OzyX::UserData::Reset();
        StartService();
    }
    ~BackendTest() override {
        engine::Http::Get().WaitForAll(60); // the next test would hear of what is left
        StopService();
        engine::Preferences::Get().Open("");
    }

    // Runs frames until the condition holds; false when that takes too long.
    template <class Condition>
    bool RunUntil(Condition condition, double seconds = 60) {
        const Patience patience(seconds);
        while (!condition()) {
            if (patience.IsOver()) return false;
            engine::Http::Get().Update();
            m_world.Frame(0.02);
            m_world.EndFrame();
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        return true;
    }

    OzyX::Status Login();
    OzyX::Response Send(OzyX::EventRequest& request);

    const std::string m_folder = FreshFolder();
    engine::World m_world;
};
