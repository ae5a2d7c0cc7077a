#pragma once
// The whole game behind a faulty proxy. Tests can close or kill it and start it again.
#include "FaultyProxy.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/ozyx/NetworkVerifier.h"
#include "game/shell/popups/PopupManager.h"
#include "tests/leagues/RankedRace.h"
#include "tests/shell/GameTest.h"

#include "engine/core/Log.h"

class FaultsTest : public GameTest {
protected:
    FaultsTest() {
        engine::SetLogOutput([](engine::LogLevel, const std::string&) {}); // it would tell of each fault
        m_proxy.StandBefore(OzyX::OzyXSetting::Instance().productionHost);
    }
    ~FaultsTest() override {
        m_world.Quit();
        engine::Http::Get().WaitForAll(60); // while the proxy still answers
        engine::SetLogOutput({});
    }
    void StartService() {
        GameTest::StartService();
        m_proxy.StandBefore(OzyX::OzyXSetting::Instance().productionHost);
    }

    // Launch and GoHome start the game again, with the files on disk and without faults.
    void Close() {
        m_world.Quit();
        engine::Http::Get().WaitForAll(60);
        std::destroy_at(&m_world);
        std::construct_at(&m_world);
        engine::WireWorld(m_world);
        engine::Preferences::Get().Open(m_preferences);
        OzyX::UserData::SetAuthKey("");
        m_proxy.SpoilNone();
    }
    // A killed game can neither send nor write anything at its end.
    void Kill() {
        const std::string left = engine::ReadFile(m_preferences);
        m_proxy.SpoilAll("", ServerDown);
        Close();
        engine::WriteFile(m_preferences, left);
        engine::Preferences::Get().Open(m_preferences);
    }

    // Wins a ranked race; its result is not sent yet. If the race could not start, it has no match.
    RankedRace Race() {
        const auto& riders = CharacterManager::Instance().OwnedSuperStars(); // by turns: each race tires one
        RankedRace race;
        race.Start(riders[m_races++ % riders.size()]->m_characterId);
        EXPECT_TRUE(RunUntil([&] { return race.IsDecided(); }));
        return race;
    }
    // Hands two callbacks to the call, one for its success and one for its failure, and waits for either.
    template <class Call>
    bool Succeeds(Call call) {
        std::optional<bool> answer;
        call([&](const auto&...) { answer = true; }, [&](int) { answer = false; });
        EXPECT_TRUE(RunUntil([&] { return answer.has_value(); }));
        return answer.value();
    }
    // Each as soon as it can be pressed. There are no videos while the connection is slow.
    void PressInTurn(std::initializer_list<const char*> controls) {
        for (const char* control : controls)
            ASSERT_TRUE(RunUntil([&] {
                return OzyX::NetworkVerifier::IsInternetAvailable() && engine::Input::Get().Press(control);
            })) << control;
    }
    static int Gems() { return BackendDataManager::GetCurrency("GEMS"); }
    static int Coins() { return BackendDataManager::GetCurrency("COIN"); }
    static bool IsPopup() { return PopupManager::Instance && PopupManager::Instance->IsPopup(); }
    void ClosePopup() {
        ASSERT_TRUE(RunUntil(IsPopup)) << "the player is told";
        PopupManager::Instance->HideAll();
    }

    const std::string m_preferences = m_folder + "preferences.json";
    FaultyProxy m_proxy;
    std::size_t m_races = 0;
};
