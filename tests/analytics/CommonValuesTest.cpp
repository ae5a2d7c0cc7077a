// The values about the player that every event has.
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/reports/senders/AnalyticsHandler.h"
#include "tests/backend/BackendTest.h"

namespace {

class CommonValuesTest : public BackendTest {
protected:
    void Give(const std::vector<GameItem>& wallet) {
        m_world.NewObject("Data").Add<BackendDataManager>();
        PlayerProfileAPIData& profile = BackendDataManager::instance->playerProfileData.data;
        profile.id = "somebody";
        profile.scores = {.LEVEL = 4, .XP = 300, .TROPHY = 12};
        profile.wallet.UpdateAllCurrencies(&wallet);
    }
    static std::string Param(int number, const AnalyticsCommonData* before) {
        std::vector<std::string> parameters;
        AnalyticsHandlerHelper::CreateAndInitParameter(parameters);
        AnalyticsHandlerHelper::CommonParam(parameters, before);
        return parameters.at(static_cast<std::size_t>(number - 1));
    }
};

TEST_F(CommonValuesTest, WithoutAProfileOnlyThePlayerIsNamed) {
    engine::Preferences::Get().SetText("OZY_ID", "somebody");
    EXPECT_EQ(Param(12, nullptr) + Param(14, nullptr) + Param(17, nullptr), "");
    EXPECT_EQ(Param(13, nullptr).size(), 16);
    EXPECT_EQ(Param(13, nullptr).find("somebody"), std::string::npos); // who knows the id can log in
}

TEST_F(CommonValuesTest, SetsWhatIsThereBesideWhatWas) {
    Give({{"COIN", 120}, {"GEMS", 15}, {"CHOPPER_ENHANCER", 7}, {"DIRT_ENHANCER", 2}, {"BASIC_TRAINING", 4}});
    EXPECT_EQ(Param(12, nullptr), "4|False|||"); // no season and no league yet
    EXPECT_EQ(Param(14, nullptr), "0_300|0_120|0_15");
    EXPECT_EQ(Param(16, nullptr) + Param(18, nullptr) + Param(20, nullptr), "");

    AnalyticsCommonData before;
    before.playerXP = 250;
    before.playerTrophy = 20;
    before.SetGenericItems({{"COIN", 10}, {"COIN", 50}, {"CHOPPER_ENHANCER", 3}, {"DIRT_ENHANCER", 1}, {"HELMET", 9}});
    EXPECT_EQ(Param(14, &before), "250_300|50_120|0_15");
    EXPECT_EQ(Param(15, &before), "0_0|20_12");
    EXPECT_EQ(Param(16, &before), "CHOPPER_ENHANCER_3_7|DIRT_ENHANCER_1_2|");
    before.Reset();
    EXPECT_EQ(Param(14, &before), "250_300|0_120|0_15");
    EXPECT_EQ(Param(16, &before), "|");
}

TEST_F(CommonValuesTest, TheShareOfWinsIsInWholePercent) {
    Give({});
    PlayerLevelDetails& scores = BackendDataManager::instance->playerProfileData.data.scores;
    std::string percent;
    OzyX::AnalyticsHandler::OnEventSent.Add(&*BackendDataManager::instance,
                                            [&](const auto& event) { percent = event[5]; });
    for (const auto& [wins, races, wanted] : {std::tuple{0, 0, "0"}, {7, 10, "70"}, {2, 3, "66"}}) {
        scores.TOTAL_WIN = wins;
        scores.TOTAL_MATCH = races;
        AnalyticsHandlerHelper::User_Profile();
        EXPECT_EQ(percent, wanted);
    }
}

} // namespace
