// Races of the campaign: what their starts cost, and which race an end belongs to.
#include "ServiceTest.h"

#include "game/backend/ozyx/ResopnseCode.h"
#include "game/records/CampaignProgression.h"

using namespace OzyX;

namespace {

class CampaignRaceTest : public ServiceTest {
protected:
    static constexpr int Cost = 3; // energy for a race of the first map

    // The end-id names this attempt, and Win and Leave must pass the same one. The race number is
    // appended last, which is why the body's text stops at race_id.
    int Start(const std::string& id, int race) {
        const std::string body =
            R"({"campaign_id":"CAMPAIGN_DUST_ROAD","act_id":"DUST_ROAD_ACT_1","chapter_id":"CHAPTER_1_1","mode":"normal",)"
            R"("selected_character":"KORINNA_STAR_1","race_id":)";
        return Code("CampaignStartRace", {}, body + std::to_string(race) + "}", {{"end-id", id}});
    }
    int Win(const std::string& id) {
        return Code("CampaignEndRace", {},
                    R"({"won":true,"is_last_node":false,"is_last_chapter":false,"deducted_health":0})",
                    {{"end-id", id}});
    }
    int Leave(const std::string& id) {
        return Ask<CampaignEnergy>("CampaignLeaveRace", {}, "{}", {{"end-id", id}}).energy;
    }
    // Writes straight into the service's account, so no race or waiting time is needed to reach a
    // given energy.
    void SetEnergy(int energy) {
        Change([energy](service::Account& account) { account.profile.energy.energy = energy; });
    }
};

// The answer to a start may come too late: the player has gone elsewhere.
TEST_F(CampaignRaceTest, OnlyWhatIsRiddenIsPaid) {
    EXPECT_EQ(Start("first", 1), 200);
    EXPECT_EQ(Win("first"), 200);
    EXPECT_GT(Profile().scores.XP, 0);
    SetEnergy(Cost);
    EXPECT_EQ(Start("next", 2), 200);
    // The first start took all the energy. This one can succeed only because the abandoned race
    // under the same id gives its cost back.
    EXPECT_EQ(Start("next", 1), 200) << "instead of the second race";
    EXPECT_EQ(Leave("next"), Cost);
    // Leaving twice must not pay back twice.
    EXPECT_EQ(Leave("next"), Cost);
    EXPECT_EQ(Win("next"), ResopnseCode::ERR_NO_ACTIVE_RACE);

    EXPECT_EQ(Start("next", 2), 200);
    EXPECT_EQ(Win("next"), 200);
    EXPECT_EQ(Start("next", 1), ResopnseCode::ERR_INSUFFICIENT_ENERGY) << "the last one was ridden";
    SetEnergy(Cost);
    EXPECT_EQ(Start("long", 1), 200);
    // Time passes in hours, so this is 36 seconds: enough to lose the refund, too short to regain
    // a unit of energy.
    Pass(0.01);
    EXPECT_EQ(Leave("long"), 0) << "it has been ridden for a while";
    // There is no energy left, so repeating the same race under the same id must not be charged
    // again.
    EXPECT_EQ(Start("long", 1), 200) << "it has not: that answer was lost";
}

TEST_F(CampaignRaceTest, EnergyComesBackInTimeHoweverOftenThePlayerLooks) {
    const auto energy = [this] { return Ask<CampaignEnergy>("FetchEnergy").energy; };
    const int full = energy();
    // With 24 looks, five minutes lie between two of them, less than the six that one unit takes.
    // If a look dropped the begun interval, nothing would ever come back.
    for (const int looks : {1, 24}) {
        SetEnergy(0);
        EXPECT_EQ(energy(), 0);
        for (int i = 0; i < looks; ++i) Pass(2.0 / looks), energy();
        EXPECT_EQ(energy(), 20) << "one every six minutes";
    }
    // A day would bring 240 units, but the count stops at full.
    Pass(24);
    EXPECT_EQ(energy(), full);
    EXPECT_EQ(Start("race", 1), 200);
    EXPECT_EQ(energy(), full - Cost);
}

// One player, several machines.
TEST_F(CampaignRaceTest, ALateEndCountsForItsOwnRace) {
    for (const char* machine : {"phone", "tablet", "computer"}) EXPECT_EQ(Start(machine, 1), 200);
    EXPECT_EQ(Win("phone"), 200);
    EXPECT_EQ(Win("computer"), 200) << "its race is still under way";
    EXPECT_EQ(Start("computer again", 2), 200);
    EXPECT_EQ(Win("computer again"), 200);
    // The tablet's race is the first one and ends after the second has been won, so last_won has
    // to stay 2.
    EXPECT_EQ(Win("tablet"), 200);
    const auto progress = Ask<CampaignProgressionData>("CampaignGetCampaignProgress", {"CAMPAIGN_DUST_ROAD"});
    EXPECT_EQ(progress.m_actsList.front().m_chaptersList.front().m_normal.last_won, 2) << "the map does not go back";
}

} // namespace
