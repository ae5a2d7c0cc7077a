// The open menu shows stamina, bikes and energy as they recover.
#include "game/backend/BackendDataManager.h"
#include "game/backend/ozyx/GameData.h"
#include "game/roster/SuperstarCondition.h"
#include "game/shell/GameManager.h"
#include "service/Clock.h"
#include "tests/shell/GameTest.h"

namespace {

class RestTest : public GameTest {
protected:
    RestTest() {
        s_passed = {};
        service::ReadMachineClock = [] { return engine::DateTime::UtcNow() + s_passed; };
    }
    static inline engine::TimeSpan s_passed;
};

TEST_F(RestTest, StaminaBikesAndEnergyCountAlong) {
    GoHome();
    const std::string id = GameManager::instance->currentSelectedCharId;
    ChangeAccount([&](service::Account& tired) {
        tired.ChangeSuperstar(id).stamina = 3;
        tired.ChangeSuperstar(id).upgrade_health = 40;
        tired.profile.energy.energy = 5;
    });
    SceneController::Instance->LoadScene(eScenes::MainMenu, eScreens::HomeScreen); // back from a race
    ASSERT_TRUE(RunUntil([&] { return m_world.IsSceneLoaded("LoadingScene"); }));
    ASSERT_TRUE(RunUntil([&] { return IsHome(); }));
    ASSERT_TRUE(Visit(eScreens::SuperstarSelectScreen));
    const auto* shown = ScreenController::Instance->GetCurrentScreen()->GetObject().GetInChildren<SuperstarCondition>();
    const auto& energy = BackendDataManager::instance->playerProfileData.data.energy.energy;
    ASSERT_TRUE(RunUntil([&] { return shown->m_stamina->m_text == "3/12" && energy == 5; }));
    engine::Http::Get().WaitForAll(60); // an older answer would put the next question off

    s_passed = engine::TimeSpan::FromSeconds(6 * 60 + 10);
    OzyX::GameData::Instance().SetServerTime(service::ReadMachineClock());
    const double before = m_world.m_time;
    EXPECT_TRUE(RunUntil(
        [&] { return shown->m_stamina->m_text == "4/12" && shown->m_bikeHealth->m_text == "123/300" && energy == 6; }));
    EXPECT_LT(m_world.m_time, before + 60) << "also when the machine slept meanwhile";
}

} // namespace
