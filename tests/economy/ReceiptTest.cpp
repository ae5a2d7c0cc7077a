// What the service gives for a receipt of a store, and to whom.
#include "ServiceTest.h"

#include "game/backend/ozyx/ResopnseCode.h"
#include "game/records/MarketData.h"
#include "game/records/PublicId.h"
#include "game/records/RaceChestData.h"
#include "service/Receipt.h"

using namespace OzyX;

namespace {

// These tests hand signed receipts and repeated calls to the service and compare the answer's code
// with what the wallet then holds. Paid makes a receipt for the current player, HandIn signs it
// with the key the backend was started with and posts it, and Status reads the code from the
// reply. Since HandIn signs whatever it is given, a receipt that a test has altered still carries
// a matching signature, and a refusal must come from its contents.
class ReceiptTest : public ServiceTest {
protected:
    // The receipt is stamped with the service's time at the moment of this call, so a test that
    // keeps it and then calls Pass hands in an older one.
    service::Receipt Paid(const std::string& order, const std::string& product, double price) {
        return {order, "com.halvard.grindlap.android." + product, PublicId(Profile().id), price, service::Now()};
    }
    std::string HandIn(const char* tab, const char* slot, const service::Receipt& receipt) {
        return Post("BuyMarketItem", {"GRINDLAP_MARKET", tab, slot},
                    engine::ToJson(service::Proof{receipt, service::Sign(receipt, StoreKey)}));
    }
    // Works for refusals too, where Ask would throw because the code is not 200.
    static ApiResponse::ResponseStatus Status(const std::string& reply) {
        return engine::FromJson<JsonMarketData::VaskMarketItemBuy>(reply)->status;
    }
};

TEST_F(ReceiptTest, PaysForItsBuyerProductAndPriceAlone) {
    const int gems = Units("GEMS");
    const service::Receipt good = Paid("order", "stashlarge", 9.99);
    service::Receipt cheap = good, foreign = good, other = good;
    // Each copy departs from the good receipt in a single field, so that each refusal can be
    // traced to price, buyer or product. All of them keep the same order id, which matters for the
    // last purchase.
    cheap.price = 1.99;
    foreign.buyer = PublicId("somebody else");
    other.productId = "com.halvard.grindlap.android.stashsmall";
    for (const service::Receipt& lie : {cheap, foreign, other})
        EXPECT_EQ(Status(HandIn("6", "STASH_LARGE", lie)).code, ResopnseCode::ERR_GOOGLE_RECEIPT_FAILED);
    EXPECT_EQ(Units("GEMS"), gems);
    EXPECT_EQ(Status(HandIn("6", "STASH_LARGE", good)).code, 200) << "no lie has used it up";
    EXPECT_EQ(Units("GEMS"), gems + 480);
}

TEST_F(ReceiptTest, SaysWhatItHasBroughtWhenItComesAgain) {
    const service::Receipt starter = Paid("order", "grixstarterpack", 2.99);
    EXPECT_EQ(Status(HandIn("7", "COMBO_STARTER", starter)).code, 200);
    const int gems = Units("GEMS");
    // A purchase for 10 gems between the two calls makes the wallet of then differ from the wallet
    // of now. The repeated answer must give the pack's own 100 gems as the reward, but the present
    // wallet beside it.
    EXPECT_EQ(Code("BuyMarketItem", {"GRINDLAP_MARKET", "4", "COINS_POUCH"}), 200);
    const auto again = Status(HandIn("7", "COMBO_STARTER", starter));
    EXPECT_EQ(again.code, ResopnseCode::ERR_DUPLICATE_ORDER);
    EXPECT_EQ(Units("GEMS"), gems - 10);
    // The refusal carries a whole purchase reply as text in extra_data, so it is parsed a second
    // time.
    const auto told = engine::FromJson<JsonMarketData::VaskMarketItemBuy>(again.extra_data);
    EXPECT_EQ(Units(*told->data->slot_output.currency, "GEMS"), 100);
    EXPECT_EQ(Units(*told->data->user_data->updated_wallet->currencies, "GEMS"), gems - 10) << "as it is by now";
}

TEST_F(ReceiptTest, CountsFromWhenItWasPaid) {
    Profile();           // the first day
    // From 08:00 on 29 January, six days and 16.1 hours lead to 00:06 on 5 February. One hour
    // later both receipts are handed in at the same moment: the one stamped 01:06 is refused, the
    // one stamped 00:06 is still honoured.
    Pass(6 * 24 + 16.1); // six minutes after its last midnight, on a sheet that was open
    const service::Receipt inTime = Paid("order", "grixstarterpack", 2.99);
    Pass(1);
    EXPECT_EQ(Status(HandIn("7", "COMBO_STARTER", Paid("late", "grixstarterpack", 2.99))).code,
              ResopnseCode::ERR_MAX_BUY_COUNT);
    EXPECT_EQ(Status(HandIn("7", "COMBO_STARTER", inTime)).code, 200);
}

TEST_F(ReceiptTest, AnAnswerThatGotLostIsGivenAgainForNothing) {
    std::string superstar;
    Change([&superstar](service::Account& account) {
        superstar = account.GetSuperstars().begin()->first;
        RewardItem gems;
        gems.currency = {{"GEMS", 100}};
        account.Give(gems);
    });
    struct Buy {
        std::string event;
        std::vector<std::string> attributes;
        std::string currency;
        int price, units;
    };
    for (const Buy& buy : {Buy{"BuyMarketItem", {"GRINDLAP_MARKET", "4", "COINS_POUCH"}, "COIN", 10, 600},
                           Buy{"BuyRecommendedPack", {"COMMON_ENHANCER_10", superstar}, "COMMON_ENHANCER", 12, 10}}) {
        SCOPED_TRACE(buy.event);
        const int gems = Units("GEMS"), units = Units(buy.currency);
        // Three calls succeed but two are charged, as the second repeats the call-id of the first.
        // For the coins that makes 20 gems less and 1200 coins more, for the enhancers 24 gems
        // less and 20 more.
        for (const char* id : {"one", "one", "two"})
            EXPECT_EQ(Code(buy.event, buy.attributes, "{}", {{"call-id", id}}), 200);
        EXPECT_EQ(Units("GEMS"), gems - 2 * buy.price);
        EXPECT_EQ(Units(buy.currency), units + 2 * buy.units);
    }
}

TEST_F(ReceiptTest, AClaimWhoseAnswerGotLostIsToldAgain) {
    RewardItem reward;
    reward.currency = {{"ARENA_RACE_KEY", 10}};
    reward.lootbox = {{"ROAD_CASE", 1}};
    reward.score = {{"XP", 400}, {"FLAGS", 100}, {"TROPHY", 30}};
    Change([&](service::Account& account) { account.Give(reward); });
    // The ROAD_CASE given above is what fills this queue; its queue_id names the chest to unlock.
    const std::string chest = Ask<RaceChestUserList>("RaceChestUserList").lootbox_queue.at(0).queue_id;
    const std::string season = service::Content::Get().season.id, league = service::Content::Get().league.id;
    const std::tuple<const char*, std::vector<std::string>, bool> claims[] = {
        {"ClaimDailyRewards", {"weekly", "1"}, false},
        {"ClaimLevelUpReward", {"1"}, false},
        {"ClaimMilestoneRewards", {season, "1", "base"}, false},
        {"ClaimMilestoneRewards", {league, "1", "base"}, false},
        {"UnlockManualRaceChest", {chest}, false},
        {"BuyRaceChest", {"ARENA_CASE"}, false},
        {"BuyRaceChest", {"FREE_CASE"}, true}};
    // Counts on across the claims, so that the first uses ids 1 and 2, the second 3 and 4, and
    // none meets an id of another.
    int number = 0;
    for (const auto& [event, attributes, hasWatchedAd] : claims) {
        SCOPED_TRACE(event);
        const auto claim = [&, &event = event, &attributes = attributes, ad = hasWatchedAd](int id) {
            return Code(event, attributes, "{}",
                        {{"call-id", std::to_string(id)}, {"watched-ad", ad ? "True" : "False"}});
        };
        EXPECT_EQ(claim(++number), 200);
        // Taken after the first success and compared as text, so a change in any currency by the
        // repeat or by the refused claim would show.
        const std::string wallet = engine::ToJson(Profile().wallet.currencies);
        EXPECT_EQ(claim(number), 200);
        EXPECT_NE(claim(++number), 200) << "another one is refused";
        EXPECT_EQ(engine::ToJson(Profile().wallet.currencies), wallet);
    }
}

TEST_F(ReceiptTest, WhatIsSoldOnceInAWhileComesBackInTime) {
    struct Offer {
        const char *tab, *slot;
        double hours;
    };
    // The hours run from the purchase to its return. The first entry relies on the clock's start
    // at 08:00, 16 hours before midnight, and so has to stay first; the others are measured from
    // their own purchase.
    for (const Offer& offer : {Offer{"1", "DAILY_FREE_COINS", 16}, // at midnight
                               {"5", "STAMINA_SIP", 0.5},
                               {"10", "INSIGNIA_MIX", 24}}) {
        const auto buy = [&] {
            return Code("BuyMarketItem", {"GRINDLAP_MARKET", offer.tab, offer.slot}, "{}", {{"watched-ad", "True"}});
        };
        EXPECT_EQ(buy(), 200) << offer.slot;
        // Looks 36 seconds before the moment and then 36 seconds after it. The calls carry no
        // call-id, so the early one counts as a new purchase.
        Pass(offer.hours - 0.01);
        EXPECT_EQ(buy(), ResopnseCode::ERR_BUY_TIMER_RUNNING) << offer.slot;
        Pass(0.02);
        EXPECT_EQ(buy(), 200) << offer.slot;
    }
}

TEST_F(ReceiptTest, NobodyPaysForASuperstarThatHeHas) {
    RewardItem reward;
    reward.currency = {{"GEMS", 5000}};
    Change([&](service::Account& account) { account.Give(reward); });
    const int gems = Units("GEMS");
    // 5000 gems would pay for all ten draws at 180 each, so the loop ends because the superstars
    // run out and not the money. The limit of ten ends it should the draws never be refused.
    int drawn = 0;
    while (drawn < 10 && Code("BuyMarketItem", {"GRINDLAP_MARKET", "2", "SUPERSTAR_DRAW"}) == 200) ++drawn;
    EXPECT_EQ(drawn, 6) << "of eight, two are there from the start";
    EXPECT_EQ(Units("GEMS"), gems - 6 * 180);
}

} // namespace
