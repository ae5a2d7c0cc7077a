// A worn bike is repaired for gems or for watching an advertisement.
#include "game/backend/BackendDataManager.h"
#include "game/reports/senders/AnalyticsHandler.h"
#include "game/roster/bikes/BikeRepairPopup.h"
#include "tests/shell/GameTest.h"

using namespace engine;

namespace {

class Repair : public GameTest {
protected:
    Repair() {
        GoHome();
        m_star = CharacterManager::Instance().GetMySuperStar("KORINNA_STAR_1");
        Post("CampaignStartRace",
             R"({"campaign_id":"CAMPAIGN_DUST_ROAD","act_id":"DUST_ROAD_ACT_1","chapter_id":"CHAPTER_1_1",)"
             R"("mode":"normal","race_id":1,"selected_character":"KORINNA_STAR_1"})");
        Post("CampaignEndRace", R"({"won":false,"is_last_node":false,"is_last_chapter":false,"deducted_health":60})");
        m_star->m_upgradeHealth = 40;
        BikeRepairPopup::Show(m_star, "Direct");
        Run(0.1);
    }

    void Post(const std::string& event, const std::string& body) {
        OzyX::EventRequest request;
        EXPECT_EQ(Send(request.SetEventKey(event).SetEventBodyJSON(body)).status.code, 200) << event;
    }
    static int Gems() { return BackendDataManager::instance->playerProfileData.data.wallet.GetCurrency("GEMS"); }
    bool IsHealth(int percent) {
        return RunUntil([&] { return m_star->m_upgradeHealth == percent; }, 5);
    }

    std::shared_ptr<MySuperStar> m_star;
};

} // namespace

TEST_F(Repair, GemsMakeTheBikeWhole) {
    struct : Living {
        std::string price;
    } told;
    OzyX::AnalyticsHandler::OnEventSent.Add(&told, [&told](const auto& event) {
        if (event[0] == "Superstar_Bike_Repair") told.price = event[9];
    });
    const int gems = Gems();
    Press("Full");
    EXPECT_TRUE(IsHealth(100));
    EXPECT_EQ(Gems(), gems - 8);
    EXPECT_EQ(told.price, "GEMS|8") << "not that of the next repair";
    EXPECT_FALSE(Input::Get().Press("Full")); // nothing more to do
}

TEST_F(Repair, ASponsorPaysForAQuarterWhenWatchedToTheEnd) {
    Press("Free");
    Press("Leave");
    Run(0.2);
    EXPECT_EQ(m_star->m_upgradeHealth, 40);
    Press("Free");
    ASSERT_TRUE(RunUntil([] { return Input::Get().Press("Take"); }));
    EXPECT_TRUE(IsHealth(65));
}
