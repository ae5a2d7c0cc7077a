// What a player's superstars cost, and what becomes of things that he cannot hold.
#include "ServiceTest.h"

#include "game/backend/ozyx/ResopnseCode.h"

namespace {

class UpkeepTest : public ServiceTest {
protected:
    static constexpr const char* Tamire = "TAMIRE_STAR_2";

    using Amounts = std::map<std::string, int>;
    // Currencies and stamina packs sit in separate lists of the profile; here they become one map
    // from id to units, so that two snapshots can be compared whole. Each call reads the profile
    // anew.
    Amounts Held() {
        const PlayerProfileAPIData profile = Profile();
        Amounts held;
        for (const GameItem& item : profile.wallet.currencies) held[item.id] = item.units;
        for (const Stamina& pack : profile.inventory.stamina) held[pack.item_id] = pack.units;
        return held;
    }
    void Give(const RewardItem& reward) {
        Change([&](service::Account& account) { account.Give(reward); });
    }
};

TEST_F(UpkeepTest, TakesWhatTheTablesSay) {
    RewardItem plenty;
    // The currency list is optional and starts out absent, so it must be created before anything
    // is pushed into it.
    plenty.currency.emplace();
    for (const char* id : {"COIN", "GEMS", "COMMON_ENHANCER", "TAMIRE_ENHANCER", "HIGH_FLYER_ENHANCER",
                           "COMMON_UPGRADE_METAL", "TAMIRE_UPGRADE_METAL", "HIGH_FLYER_UPGRADE_METAL"})
        plenty.currency->push_back({id, 10'000});
    // Four packs lie between the two requests below: asking for five is refused, asking for three
    // goes through and leaves one.
    plenty.inventory = {{Tamire, 1}, {"STAMINA_PACK_SIP", 4}};
    Give(plenty);
    Change([](service::Account& account) {
        SuperStarDetails& star = account.ChangeSuperstar(Tamire);
        star.training_level = 12, star.quality_level = 4, star.abilities->front().level = 4,
        star.abilities->at(1).level = 5;
        star.stamina = 9, star.upgrade_health = 75;
    });
    EXPECT_EQ(Code("UpgradeSuperstarAbility", {Tamire, "SADDLE_HOP"}),
              OzyX::ResopnseCode::ERR_INSUFFICIENT_QUALITY_LEVEL);
    EXPECT_EQ(Code("RefillStamina", {Tamire, "STAMINA_PACK_SIP", "5"}), OzyX::ResopnseCode::ERR_INSUFFICIENT_UNITS);
    struct Case {
        const char* event;
        std::vector<std::string> attributes;
        Amounts taken;
    };
    // The cases run in this order on one account, so each starts from what the one before left.
    // That is why the amounts are compared with a snapshot taken just before the call and not with
    // the 10,000 given at the start.
    for (const Case& test :
         {Case{"UpgradeSuperstarAbility",
               {Tamire, "CYCLONE_SPIN"},
               {{"COIN", 1200},
                {"COMMON_UPGRADE_METAL", 19},
                {"HIGH_FLYER_UPGRADE_METAL", 6},
                {"TAMIRE_UPGRADE_METAL", 1}}},
          Case{"UpgradeSuperstarQuality",
               {Tamire},
               {{"COIN", 2 * 3000}, {"COMMON_ENHANCER", 30}, {"HIGH_FLYER_ENHANCER", 12}, {"TAMIRE_ENHANCER", 6}}},
          Case{"BikeRepair", {Tamire, "full"}, {{"GEMS", 4}}},
          Case{"RefillStamina", {Tamire, "STAMINA_PACK_SIP", "3"}, {{"STAMINA_PACK_SIP", 3}}},
          Case{"BuyRecommendedPack", {"CLASS_ENHANCER_10", Tamire}, {{"GEMS", 24}, {"HIGH_FLYER_ENHANCER", -10}}}}) {
        const Amounts before = Held();
        EXPECT_EQ(Code(test.event, test.attributes), 200) << test.event;
        Amounts taken;
        for (const auto& [id, units] : Held())
            if (units != before.at(id)) taken[id] = before.at(id) - units;
        EXPECT_EQ(taken, test.taken) << test.event;
    }
    Change(
        [](const service::Account& account) { EXPECT_EQ(account.GetSuperstar(Tamire).stamina, 14) << "no more fits"; });
}

TEST_F(UpkeepTest, WhatAPlayerCannotHoldBecomesMoney) {
    Amounts held = Held();
    RewardItem reward;
    reward.inventory = {{"KORINNA_STAR_1", 1}, {"STAMINA_PACK_BOTTLE", 50}}; // he has her, and two of them
    Give(reward);
    // Korinna is owned already, so the second one turns into 50 gems. Two bottles and 50 more make
    // 52, of which 50 can be held; the other two bring 120 coins each, 240 in all. Comparing the
    // whole map also shows that nothing else moved.
    held["GEMS"] += 50, held["COIN"] += 2 * 120, held["STAMINA_PACK_BOTTLE"] = 50;
    EXPECT_EQ(Held(), held);
}

} // namespace
