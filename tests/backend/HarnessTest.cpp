// The scenes of game/devtools/backend/ with the real service.
#include "game/backend/ozyx/OzyLog.h"
#include "game/devtools/backend/ParseUtility.h"
#include "game/shell/Utilities.h"
#include "tests/shell/GameTest.h"

using namespace engine;

class HarnessTest : public GameTest {
protected:
    // Both flags are static, so without this reset they would carry over into tests that run later
    // in the same process.
    ~HarnessTest() override { Utilities::m_canDisplayLogs = OzyLog::IsDubuggingOn = false; } // the viewer wants them
};

TEST_F(HarnessTest, GoesThroughTheWholeStart) {
    m_world.LoadScene("ParseUtility");
    m_world.Frame(0.02);
    auto& harness = *m_world.FindFirst<NewMasterConfig::ParseUtility>();
    ASSERT_TRUE(RunUntil([&] { return harness.mCharacterUpgrade.size() == 8; }));
    EXPECT_FALSE(harness.mCharacterTranningUpgrade.data.training_cards.empty());
    ASSERT_TRUE(RunUntil([] { return OzyX::UserData::IsAutherized(); }));
    // These two are asked for only once the login is done. Their answers may come in either order,
    // so one wait covers both.
    harness.Leaderboard();
    harness.CurrentLeaguesDetails();
    EXPECT_TRUE(RunUntil([&] { return !harness.lb.data.overall.empty() && !harness.details.status.code_str.empty(); }));
}
