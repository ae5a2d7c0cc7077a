// Races of the campaign, and which of them an end belongs to.
#include "ServiceTest.h"

#include "game/records/CampaignProgression.h"

namespace {

class CampaignRaceTest : public ServiceTest {
protected:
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
};

// One player, several machines.
TEST_F(CampaignRaceTest, ALateEndCountsForItsOwnRace) {
    for (const char* machine : {"phone", "tablet", "computer"}) EXPECT_EQ(Start(machine, 1), 200);
    EXPECT_EQ(Win("phone"), 200);
    EXPECT_EQ(Win("computer"), 200) << "its race is still under way";
    EXPECT_EQ(Start("computer again", 2), 200);
    EXPECT_EQ(Win("computer again"), 200);
    EXPECT_EQ(Win("tablet"), 200);
    const auto progress = Ask<CampaignProgressionData>("CampaignGetCampaignProgress", {"CAMPAIGN_DUST_ROAD"});
    EXPECT_EQ(progress.m_actsList.front().m_chaptersList.front().m_normal.last_won, 2) << "the map does not go back";
}

} // namespace
