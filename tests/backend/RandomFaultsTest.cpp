// Long runs under random faults: nothing that players have earned or paid for gets lost, or comes twice. A few rounds
// are enough to notice a new mistake; FAULT_ROUNDS=20 plays more of them.
#include "FaultsTest.h"

#include "game/backend/OzyXManager.h"
#include "game/economy/store/IAPManager.h"
#include "game/economy/store/ShopSheet.h"
#include "game/results/RaceEndSender.h"
#include "service/Clock.h"

using namespace engine;

// Plays rounds in which answers are spoiled by chance and game and service stop at unplanned
// moments, then compares balances and race counts with what the tests have counted themselves. The
// faults are lifted or the game started anew before the final comparisons, so that what was left
// open can still arrive. The draws come from a generator with the fixed seed 7 and repeat as long
// as Below is called in the same order.
class RandomFaultsTest : public FaultsTest {
protected:
    // Yields 0 to most - 1, so most must not be 0. Below(4) == 0 comes true about once in four
    // draws.
    unsigned Below(unsigned most) { return static_cast<unsigned>(m_random() % most); }
    // The game goes on running during the pause and so meets a service that does not answer.
    void RestartService(double pause) {
        StopService();
        Run(pause);
        StartService();
    }
    void BuyOnePack() {
        RewardItem price;
        // The price is given in advance: one payment of 12 leaves the gems as they were, a second
        // would leave 12 fewer.
        price.currency = {{"GEMS", 12}};
        int gems = 0, enhancers = 0;
        ChangeAccount([&](service::Account& account) {
            gems = account.GetUnits("GEMS"), enhancers = account.GetUnits("COMMON_ENHANCER");
            account.Give(price);
        });
        m_proxy.SpoilSome(Below(70));
        const std::string star = CharacterManager::Instance().OwnedSuperStars().front()->m_characterId;
        const auto press = [&](auto success, auto failure) {
            OzyXManager::instance->BuyRecommendedPack(success, failure, "COMMON_ENHANCER_10", star);
        };
        const bool isPaid = Succeeds(press);
        if (!isPaid) m_proxy.SpoilNone();
        EXPECT_TRUE(isPaid || Succeeds(press) || Succeeds(press));
        // The whole division ignores a bonus of five: 10 or 15 new enhancers give 1, while a
        // second pack would make it 2 and a missing one 0.
        ChangeAccount([&](service::Account& account) {
            // A new level may bring five of them just now.
            EXPECT_EQ((account.GetUnits("COMMON_ENHANCER") - enhancers) / 10, 1) << "however often it was asked for";
            EXPECT_EQ(account.GetUnits("GEMS"), gems) << "paid once";
        });
    }

    const int m_rounds = std::getenv("FAULT_ROUNDS") ? std::atoi(std::getenv("FAULT_ROUNDS")) : 5;
    std::mt19937 m_random{7};
};

TEST_F(RandomFaultsTest, AnythingMayHappenAndNothingIsLost) {
    static double s_passed = 0; // seconds
    service::ReadMachineClock = [] { return DateTime::UtcNow() + TimeSpan::FromSeconds(s_passed); };
    std::string player;
    int races = 0;
    // Plays one round more than m_rounds, because the race sent at the end of a round is checked
    // in the next.
    for (int round = 0; round <= m_rounds; ++round) {
        SCOPED_TRACE("round " + std::to_string(round));
        m_proxy.SpoilSome(Below(70));
        Launch();
        Run(Below(8));
        if (Below(4) == 0) RestartService(Below(8));
        m_proxy.SpoilNone();
        const auto& owned = CharacterManager::Instance().OwnedSuperStars();
        const auto hasArrived = [&] { return IsHome() || IsShown(eScreens::DailyLoginRewardScreen); }; // home leads on
        ASSERT_TRUE(RunUntil([&] { return hasArrived() && !owned.empty(); })) << "no way on from the start";
        if (player.empty()) player = OzyX::UserData::UserId();
        ASSERT_EQ(OzyX::UserData::UserId(), player);
        const int& counted = BackendDataManager::GetScores().TOTAL_MATCH;
        EXPECT_TRUE(RunUntil([&] { return !RaceEndSender::Instance->IsKeeping() && counted == races; }))
            << counted << " races of " << races;

        BuyOnePack();
        if (const RankedRace race = Race(); !race.match.empty()) {
            s_passed += 900; // riders rest, too
            // Nobody waits for this report, so the end of the round may catch it on its way.
            RaceEndSender::Instance->Send(race.match, race.result, true, [] {});
            ++races;
        }
        Run(Below(3));
        Below(2) == 0 ? Kill() : Close();
    }
}

// The player has paid once the shop's sheet closes. From then on game and service may be killed at any time.
TEST_F(RandomFaultsTest, WhatWasPaidArrivesOnce) {
    int paid = 0;
    for (int round = 0; round < m_rounds; ++round) {
        SCOPED_TRACE("round " + std::to_string(round));
        GoHome();
        ASSERT_TRUE(RunUntil([] { return IAPManager::Instance->storeData.has_value(); }));
        m_proxy.SpoilSome(Below(100));
        for (int each = 0; each < 5; ++each) {
            PopupManager::Instance->HideAll();
            IAPManager::Instance->Purchase("com.halvard.grindlap.android.stashsmall");
            const Ref<ShopSheet> sheet = m_world.FindTagged("ShopSheet")->Get<ShopSheet>();
            sheet->Pay();
            Run(0.01 * Below(200));
            if (Below(8) == 0) RestartService(0.01 * Below(100));
            // The Ref turns false when the sheet is gone, which means that the payment went
            // through. A sheet still open is cancelled and not counted.
            paid += !sheet;
            if (sheet) sheet->Cancel();
        }
        Below(3) == 0 ? Close() : Kill();
    }
    GoHome();
    EXPECT_TRUE(RunUntil([] {
        PopupManager::Instance->HideAll(); // what was bought shows itself one by one
        return ReadFile(DataFolder() + "shop.json") == "[]";
    })) << "something is still on its way";
    EXPECT_GT(paid, 0);
    // A player starts with 50 gems and a pack brings 80, so three paid packs make 290.
    const int gems = 50 + 80 * paid;
    EXPECT_EQ(Gems(), gems);
    ChangeAccount([&](service::Account& account) { EXPECT_EQ(account.GetUnits("GEMS"), gems); });
}
