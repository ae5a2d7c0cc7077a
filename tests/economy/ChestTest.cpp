// Race chests: what opens them, when, and what they hold.
#include "ServiceTest.h"

#include "game/backend/ozyx/ResopnseCode.h"
#include "game/records/RaceChestData.h"
#include "service/Chests.h"
#include "service/Superstars.h"

#include <cmath>

using namespace OzyX;

namespace {

// Asks the service directly, without a game around it. Open sends no options by default, which
// means waiting for the timer; the two stored queries stand for a watched advertisement and for
// gems.
class ChestTest : public ServiceTest {
protected:
    const Query m_watched{{"watched-ad", "True"}, {"use-gems", "False"}}, m_gems{{"use-gems", "True"}};

    void Give(const RewardItem& reward) {
        Change([&](service::Account& account) { account.Give(reward); });
    }
    RaceChestUserList List() { return Ask<RaceChestUserList>("RaceChestUserList"); }
    int Open(const std::string& chest, const Query& query = {}) {
        return Code("UnlockManualRaceChest", {chest}, "", query);
    }
};

TEST_F(ChestTest, KeysBuyOneAndTimeOrGemsOpenIt) {
    EXPECT_EQ(Code("BuyRaceChest", {"ROAD_CASE"}), ResopnseCode::ERR_INSUFFICIENT_CURRENCY);
    EXPECT_EQ(Code("BuyRaceChest", {"NO_CASE"}), ResopnseCode::ERR_LOOTBOX_NOT_FOUND);
    RewardItem keys;
    keys.currency = {{"ROAD_RACE_KEY", 15}};
    Give(keys);
    EXPECT_EQ(Code("BuyRaceChest", {"ROAD_CASE"}), 200);
    // A case costs 5 keys, so 15 allow for a second one later. The refusal that follows is
    // therefore about the queue and not about money.
    EXPECT_EQ(Units("ROAD_RACE_KEY"), 10);
    EXPECT_EQ(Code("BuyRaceChest", {"ROAD_CASE"}), ResopnseCode::ERR_LOOTBOX_QUEUE_FULL);
    std::string chest = List().lootbox_queue.at(0).queue_id;
    EXPECT_EQ(Open(chest), ResopnseCode::ERR_UNLOCK_TIME_NOT_ARRIVED);
    EXPECT_EQ(Open(chest, m_watched), ResopnseCode::ERR_UNLOCK_TIME_NOT_ARRIVED) << "no advertisement opens this kind";
    Pass(-48); // turning the clock back, and forward again, opens nothing
    EXPECT_EQ(Open(chest), ResopnseCode::ERR_UNLOCK_TIME_NOT_ARRIVED);
    // The clock is back where it was when the case was bought, so the full hour still has to pass.
    Pass(48);
    EXPECT_EQ(Open(chest), ResopnseCode::ERR_UNLOCK_TIME_NOT_ARRIVED);
    Pass(1);
    EXPECT_TRUE(List().lootbox_queue.at(0).is_ready);
    // The bought case and its timer must survive a restart of the service.
    Restart();
    EXPECT_EQ(Open(chest), 200);
    EXPECT_EQ(Open(chest), ResopnseCode::ERR_INVALID_QUEUE_ITEM_ID);

    EXPECT_EQ(Code("BuyRaceChest", {"ROAD_CASE"}), 200);
    chest = List().lootbox_queue.at(0).queue_id;
    Pass(0.25);
    const auto opened = Ask<UnlockManualRaceChestData>("UnlockManualRaceChest", {chest}, "", m_gems);
    // A begun gem is paid in full: 4.5 becomes 5.
    EXPECT_EQ(Units(opened.cost, "GEMS"), 5) << "45 minutes at 10 a gem";
}

TEST_F(ChestTest, AFreeOneOpensForAnAdvertisementEveryFourHours) {
    EXPECT_EQ(Code("BuyRaceChest", {"FREE_CASE"}), ResopnseCode::ERR_CANNOT_UNLOCK_LOOTBOX);
    const auto first = Ask<AutoRaceChestBuyData>("BuyRaceChest", {"FREE_CASE"}, "", m_watched);
    EXPECT_TRUE(first.user_data->updated_wallet);
    EXPECT_FALSE(List().auto_box_timer.at(0).is_ready);
    // 3.9 hours are just too few, and the next 0.1 completes the four.
    Pass(3.9);
    EXPECT_EQ(Code("BuyRaceChest", {"FREE_CASE"}, "", m_watched), ResopnseCode::ERR_UNLOCK_TIME_NOT_ARRIVED);
    Pass(0.1);
    EXPECT_EQ(Code("BuyRaceChest", {"FREE_CASE"}, "", m_watched), 200);
}

TEST_F(ChestTest, AGrantedOneIsOpenAtOnce) {
    RewardItem granted;
    granted.lootbox = {{"ARENA_CASE", 2}};
    granted.currency = {{"ARENA_RACE_KEY", 10}};
    Give(granted);
    const auto queue = List().lootbox_queue;
    ASSERT_EQ(queue.size(), 2u);
    EXPECT_EQ(queue[0].credit_type, "REWARD");
    // Two granted cases are waiting, yet a bought one of the same kind still finds room in the
    // queue.
    EXPECT_EQ(Code("BuyRaceChest", {"ARENA_CASE"}), 200) << "it holds up none that keys buy";
    for (const RaceChestQueue& each : queue) EXPECT_EQ(Open(each.queue_id), 200);
}

// Draws many cases of each kind and compares how often an item came with the chance that the list
// tells players.
TEST_F(ChestTest, HoldsWhatItsChancesSay) {
    constexpr int Chests = 10'000;
    const auto chances = List().chances;
    EXPECT_EQ(chances.size(), 4u);
    Change([&](service::Account& account) {
        for (const RaceChestChances& kind : chances) {
            std::map<std::string, int> drawn;
            for (int i = 0; i < Chests; ++i) {
                const auto output = service::OpenChest(account, *service::Content::Get().FindChest(kind.lootbox_id));
                for (const ItemList* list : {&output.lootbox_output.currency, &output.lootbox_output.inventory})
                    for (const GameItem& item : Items(*list)) drawn[item.id] += item.units;
            }
            // Compared before the loop below, where looking up an item that was never drawn would
            // add it to the map.
            EXPECT_EQ(drawn.size(), kind.items.size());
            for (const RaceChestChance& each : kind.items) {
                const double draws = Chests * kind.draws, chance = each.percent / 100;
                // The standard deviation of a count of independent draws. At 10,000 draws and a
                // chance of 10 percent, 1,000 hits are expected with a deviation of 30, so 820 to
                // 1,180 pass. Six deviations make a failure by bad luck very unlikely.
                const double luck = std::sqrt(draws * chance * (1 - chance));
                // A hit adds all units of the item at once, so the total is divided by them to get
                // the number of hits.
                EXPECT_NEAR(static_cast<double>(drawn[each.item_type]) / each.units, draws * chance, 6 * luck)
                    << kind.lootbox_id << " " << each.item_type;
                EXPECT_GE(each.units, each.item_type == "COIN" ? 80 : 1)
                    << "coins are not counted like precious things";
            }
        }
    });
}

} // namespace
