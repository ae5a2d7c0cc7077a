// What players buy, claim or watch a video for comes once and is paid once, however often its answer gets lost.
#include "FaultsTest.h"

#include "game/backend/OzyXManager.h"
#include "game/economy/cases/RaceChestManager.h"
#include "game/economy/store/IAPManager.h"
#include "game/economy/store/ShopSheet.h"
#include "game/progression/SuperstarRest.h"
#include "game/records/PublicId.h"
#include "game/records/StartRace.h"
#include "game/roster/bikes/BikeRepairPopup.h"
#include "game/shell/GameManager.h"
#include "service/Clock.h"

using namespace engine;

// Drives purchases, claims and rewarded videos through the game's screens and managers while
// m_proxy spoils chosen answers, then compares balances with what a single payment should leave. A
// fault has to be set before the step that sends the request it is meant for. ChangeAccount reads
// or alters the service's account, while BackendDataManager and CharacterManager hold the game's
// own copy, so a test that needs a certain state may have to set both. Where an answer comes late,
// the test waits for the open requests and runs a moment longer, so that a stale answer has had
// its chance to do harm.
class PurchaseFaultsTest : public FaultsTest {
protected:
    // The server tells whole seconds: here each of its answers takes one.
    static void CountAnswers() {
        // The counter is static, so it goes on from call to call, and atomic, so that readings
        // from several threads get numbers of their own. The first reading is one second ahead of
        // UtcNow, the second two, which gives answers from within one real second different times.
        service::ReadMachineClock = [] {
            static std::atomic<int> s_seconds = 0;
            return DateTime::UtcNow() + TimeSpan::FromSeconds(++s_seconds);
        };
    }
};

TEST_F(PurchaseFaultsTest, WhoeverPressesAgainPaysOnce) {
    GoHome();
    const int gems = Gems(), coins = Coins();
    ASSERT_TRUE(Visit(eScreens::StoreScreen));
    // The first Buy is carried out but its answer is lost. The second must count as the same
    // purchase: 600 coins for 10 gems, not 1200 for 20.
    m_proxy.SpoilNext("COINS_POUCH", {AnswerLost});
    PressInTurn({"Tabs/Coins", "COINS_POUCH/Buy", "COINS_POUCH/Buy"});
    EXPECT_TRUE(RunUntil([&] { return Coins() == coins + 600; }));
    EXPECT_EQ(Gems(), gems - 10);
}

TEST_F(PurchaseFaultsTest, EnergyThatIsSlowToShowIsPaidOnce) {
    GoHome();
    CampaignEnergy& held = BackendDataManager::instance->playerProfileData.data.energy;
    ChangeAccount([](service::Account& account) { account.profile.energy.energy = 5; });
    ASSERT_TRUE(Visit(eScreens::StoreScreen));
    // ChangeAccount has altered only the service's account, so the game's copy is set to the same
    // 5 by hand.
    held.energy = 5;
    Press("Tabs/Energy");
    const int gems = Gems();
    m_proxy.SpoilNext("energy", {ServerDown}); // it is asked for after the purchase
    // The button is pressed in two rounds, but the gems are compared after both: 25 gone in total
    // means that one of the presses cost nothing.
    for (int i = 0; i < 2; ++i) {
        Press("ENERGY_FULL/Offer/Buy");
        Http::Get().WaitForAll(60);
        Run(1);
        PopupManager::Instance->HideAll();
        EXPECT_EQ(held.energy, held.max_energy);
    }
    EXPECT_EQ(Gems(), gems - 25);
}

// Another press, or another video, would bring nothing.
TEST_F(PurchaseFaultsTest, AnOfferThatWasTakenStaysClosedUntilTheServerTellsForHowLong) {
    GoHome();
    ASSERT_TRUE(Visit(eScreens::StoreScreen));
    Press("Tabs/Daily");
    // The store's own requests must have ended before the next fault is set, or it would hit them
    // instead of what follows the purchase.
    Http::Get().WaitForAll(60);
    m_proxy.SpoilAll("/market", ServerDown);
    Press("DAILY_FREE_COINS/Buy");
    ClosePopup();
    Run(2);
    EXPECT_FALSE(Input::Get().Press("DAILY_FREE_COINS/Buy"));
}

TEST_F(PurchaseFaultsTest, AnOlderAnswerOpensNoOfferThatWasTaken) {
    GoHome();
    CountAnswers();
    // This answer is made before the offer is taken and so still shows it as open. CountAnswers
    // keeps the times apart by whole seconds, so the game can tell which answer is older.
    m_proxy.SpoilNext("/market", {AnswerLate});
    ASSERT_TRUE(Visit(eScreens::StoreScreen));
    Press("Tabs/Daily");
    PressInTurn({"DAILY_FREE_COINS/Buy"});
    ClosePopup();
    // The late answer has to arrive and be handled first; checked earlier, the button would be
    // closed in any case.
    Http::Get().WaitForAll(60);
    Run(0.1);
    EXPECT_FALSE(Input::Get().Press("DAILY_FREE_COINS/Buy"));
}

TEST_F(PurchaseFaultsTest, AnOlderAnswerSellsNoSeasonPassAgain) {
    GoHome();
    const bool& hasPass = BackendDataManager::instance->playerProfileData.data.has_season_pass;
    // Set before the visit, because the visit sends this request. Its answer dates from before the
    // purchase and knows of no pass.
    m_proxy.SpoilNext("CHROME/progression", {AnswerLate});
    ASSERT_TRUE(Visit(eScreens::SeasonPassPuchaseScreen)); // which asks how far the player is
    // Purchase only brings up the shop's sheet, which the next line finds by its tag; the payment
    // is made by Pay.
    IAPManager::Instance->Purchase(BackendDataManager::instance->seasonStaticData->data.package_ids.android);
    m_world.FindTagged("ShopSheet")->Get<ShopSheet>()->Pay();
    ASSERT_TRUE(RunUntil([&] { return hasPass; }));
    Http::Get().WaitForAll(60);
    Run(0.1);
    EXPECT_TRUE(hasPass);
}

// The shop hands it over again at the next start, which may be in another season.
TEST_F(PurchaseFaultsTest, ASeasonPassWhoseAnswerGotLostCountsForNoLaterSeason) {
    GoHome();
    m_proxy.SpoilAll("/pass", AnswerLost);
    IAPManager::Instance->Purchase(BackendDataManager::instance->seasonStaticData->data.package_ids.android);
    m_world.FindTagged("ShopSheet")->Get<ShopSheet>()->Pay();
    // Asks the service's account, since the game cannot learn of the pass while the answers about
    // it are lost.
    const auto isBought = [] {
        bool hasPass = false;
        ChangeAccount([&](const service::Account& account) { hasPass = account.profile.has_season_pass; });
        return hasPass;
    };
    ASSERT_TRUE(RunUntil(isBought));
    // The game may end only after the service has booked the pass. Killed earlier, it might bring
    // the purchase to the service for the first time in the later season.
    Kill();
    service::ReadMachineClock = [] { return DateTime::UtcNow() + TimeSpan::FromDays(28); };
    GoHome();
    // An empty list means that the shop has nothing left to hand over. Before that, a missing pass
    // would prove nothing.
    ASSERT_TRUE(RunUntil([] { return ReadFile(DataFolder() + "shop.json") == "[]"; }));
    Http::Get().WaitForAll(60);
    Run(0.1);
    EXPECT_FALSE(BackendDataManager::instance->playerProfileData.data.has_season_pass);
}

TEST_F(PurchaseFaultsTest, WhatWasPaidComesHoweverLateTheLogin) {
    Login();
    // Leaves a paid purchase on the disk as if an earlier run had not finished it. The buyer is
    // made from the user id, so Login has to come before this and Reset after it.
    WriteFile(DataFolder() + "shop.json",
              R"([{"receipt":{"orderId":"a","productId":"com.halvard.grindlap.android.stashsmall","buyer":")" +
                  PublicId(OzyX::UserData::UserId()) + R"(","price":1.99,"time":"2026-01-01T00:00:00Z"},"note":""}])");
    OzyX::UserData::Reset(); // the device is known all the same
    m_proxy.SpoilAll("profile/register", ServerDown);
    Launch();
    ASSERT_TRUE(RunUntil([] { return IAPManager::Instance && IAPManager::Instance->storeData; }));
    Run(0.5);
    m_proxy.SpoilNone();
    const Fault lostLate{AnswerLost.status, "", true, std::chrono::seconds(1)};
    m_proxy.SpoilNext("STASH_SMALL", {lostLate}); // the next one tells what it has brought
    // WhatWasPaidArrivesOnce reckons with 50 gems at the start and 80 for this pack, so the
    // opening balance alone cannot reach 80.
    EXPECT_TRUE(RunUntil([] { return Gems() >= 80; }));
}

TEST_F(PurchaseFaultsTest, AnUpgradeIsPaidOnceHoweverOftenItsAnswerGetsLost) {
    GoHome();
    const std::string star = CharacterManager::Instance().OwnedSuperStars().front()->m_characterId;
    m_proxy.SpoilNext("/training", {AnswerLost, AnswerLost});
    ApiResponse::DataUpdatedResponse changed;
    const auto train = [&](auto success, auto failure) {
        const auto take = [&changed, success](const auto& reply) { changed = reply, success(reply); };
        OzyXManager::instance->TrainACharacter(take, failure, star, {{"COMMON_1_TRAINING", 2}});
    };
    // Two tries fail for the player though the service has trained the star, and the third reports
    // the result. Had they added up, xp would be 300 instead of 100.
    for (const bool isTold : {false, false, true}) EXPECT_EQ(Succeeds(train), isTold);
    EXPECT_EQ(changed.updated_items->at(0).xp, 100) << "two cards' worth";
}

TEST_F(PurchaseFaultsTest, AClaimWhoseAnswerGotLostIsGivenAtTheNextPress) {
    GoHome();
    const int coins = Coins();
    m_proxy.SpoilNext("weekly/1", {ForeignPage, AnswerLost, AnswerWithoutData});
    const auto claim = [](auto success, auto failure) {
        OzyXManager::instance->ClaimDailyRewards(success, failure, "weekly", "1", false);
    };
    // Three faults spoil three tries and the fourth gets through. The coins are compared before
    // each try, so a failed one that paid would show at once.
    for (const bool isGiven : {false, false, false, true}) {
        EXPECT_EQ(Coins(), coins);
        EXPECT_EQ(Succeeds(claim), isGiven);
    }
    EXPECT_EQ(Coins(), coins + 100);
}

TEST_F(PurchaseFaultsTest, AGiftArrivesOnceHoweverOftenItsAnswerGetsLost) {
    GoHome();
    const int gems = Gems(), coins = Coins();
    ASSERT_TRUE(Visit(eScreens::InboxScreen));
    const Object& inbox = ScreenController::Instance->GetCurrentScreen()->GetObject();
    PressInTurn({"Tabs/Rewards", "WELCOME_GIFT", "Gift/Collect"});
    // Set only after Collect, as the claim goes out with Continue. Two presses lose their answers;
    // the third is answered, and a fourth right behind it must not bring a second gift.
    m_proxy.SpoilNext("WELCOME_GIFT/claim", {AnswerLost, AnswerLost});
    for (int i = 0; i < 2; ++i) {
        PressInTurn({"InboxRewardEarnedScreen/Continue"});
        ClosePopup();
        EXPECT_EQ(Gems(), gems);
    }
    Press("InboxRewardEarnedScreen/Continue");
    Press("InboxRewardEarnedScreen/Continue"); // an impatient player
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::InboxScreen); }));
    EXPECT_EQ(std::tuple(Gems(), Coins()), std::tuple(gems + 10, coins + 250));
    EXPECT_TRUE(RunUntil([&] { return inbox.Find("Empty")->IsActive(); })) << "the parcel is gone";
}

TEST_F(PurchaseFaultsTest, ClaimsAndCasesTellAgainWhatTheyHaveBrought) {
    GoHome();
    RewardItem reward;
    reward.lootbox = {{"ROAD_CASE", 1}};
    ChangeAccount([&](service::Account& account) { account.Give(reward); });
    RaceChestManager& cases = *RaceChestManager::Instance;
    // The case was put into the service's account behind the game's back, so the game has to ask
    // for its list again.
    cases.GetUserChestList();
    ASSERT_TRUE(RunUntil([&] { return cases.GetChestByID("ROAD_CASE")->rewardChests.size() == 1; }));
    m_proxy.SpoilNext("/unlock", {AnswerLost});
    Press("ROAD_CASE");
    ClosePopup();
    Press("ROAD_CASE");
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::LootCaseOpenScreen); }));
    EXPECT_TRUE(cases.rewardsRecieved);

    ASSERT_TRUE(Visit(eScreens::DailyLoginRewardScreen));
    const int coins = Coins();
    m_proxy.SpoilNext("weekly/1", {AnswerLost, ForeignPage});
    PressInTurn({"Day1", "Buttons/Take"}); // this question is answered for good
    // Take meets the lost answer and the first Day1 of this loop the foreign page. The Day1 of the
    // second round is answered properly and pays the 100 coins.
    for (int i = 0; i < 2; ++i) {
        ClosePopup();
        EXPECT_EQ(Coins(), coins);
        Press("Day1");
    }
    ASSERT_TRUE(RunUntil(IsPopup));
    EXPECT_EQ(PopupManager::Instance->GetCurrentPopup()->m_popupName, ePopupName::RewardPopup);
    EXPECT_EQ(Coins(), coins + 100);
}

TEST_F(PurchaseFaultsTest, TheVideoThatDoublesADayIsWatchedOnce) {
    GoHome();
    ASSERT_TRUE(Visit(eScreens::DailyLoginRewardScreen));
    const int coins = Coins();
    // The claim fails after the video was watched. The next press on Day1 must bring the doubled
    // 200 coins without asking for a video again.
    m_proxy.SpoilNext("weekly/1", {ServerDown});
    PressInTurn({"Day1", "Buttons/Watch", "RewardedVideo/Take"});
    ClosePopup();
    Press("Day1");
    EXPECT_TRUE(RunUntil([&] { return Coins() == coins + 200; }));
}

TEST_F(PurchaseFaultsTest, TheVideoAfterARaceBringsItsBonusAlsoWhenTheAnswerGetsLost) {
    GoHome();
    ChangeAccount([](service::Account& account) { account.Save("advertisement_reward", std::string("a race")); });
    StartRace race;
    race.data.match_id = "MATCH";
    // No race is ridden here: the service's note above and this match in the game stand in for
    // one.
    GameManager::instance->m_startRace = std::make_shared<const StartRace>(race);
    ASSERT_TRUE(Visit(eScreens::OneTimeDealScreen));
    m_proxy.SpoilNext("race/advertisement", {AnswerLost});
    PressInTurn({"Ways/Watch", "RewardedVideo/Take"});
    ClosePopup();
    // No video is taken this time: Watch has to lead straight to Stop, and that is what the test
    // checks.
    PressInTurn({"Ways/Watch", "Stop"});
}

TEST_F(PurchaseFaultsTest, NoVideoIsOfferedForADayThatIsBeingCollected) {
    GoHome();
    ASSERT_TRUE(Visit(eScreens::DailyLoginRewardScreen));
    m_proxy.SpoilNext("weekly/1", {AnswerLate});
    PressInTurn({"Day1", "Buttons/Take"});
    EXPECT_FALSE(Input::Get().Press("Day1"));
    EXPECT_TRUE(RunUntil(IsPopup)) << "the reward";
}

TEST_F(PurchaseFaultsTest, AVideoForACaseOrABikeIsWatchedOnceAndPaysOnce) {
    GoHome();
    m_proxy.SpoilNext("FREE_CASE/buy", {ServerDown});
    PressInTurn({"FREE_CASE", "RewardedVideo/Take"});
    ClosePopup();
    PressInTurn({"FREE_CASE"});
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::LootCaseOpenScreen); }));

    const auto& riders = CharacterManager::Instance().OwnedSuperStars();
    ChangeAccount([&](service::Account& account) {
        // The chained assignment writes 40 to the game's rider and then to the service's, so both
        // sides agree before the repair.
        for (const auto& rider : riders)
            account.ChangeSuperstar(rider->m_characterId).upgrade_health = rider->m_upgradeHealth = 40;
    });
    const auto show = [&](std::size_t rider) {
        PopupManager::Instance->HideAll();
        BikeRepairPopup::Show(riders[rider], "Direct");
    };
    m_proxy.SpoilNext("bike/partial", {AnswerLost});
    show(0);
    PressInTurn({"Free", "RewardedVideo/Take"});
    Run(1);
    Http::Get().WaitForAll(60);
    show(1);
    PressInTurn({"Free", "RewardedVideo/Leave"}); // the video was for the other bike
    show(0);
    PressInTurn({"Free"});
    // One partial repair adds 25 to the 40. Had the lost one and its repetition both counted, the
    // health would be 90.
    EXPECT_TRUE(RunUntil([&] { return riders[0]->m_upgradeHealth == 65; }));
}

// The menus ask how bikes and energy have recovered. A slow line answers that after the player has paid.
TEST_F(PurchaseFaultsTest, AnOlderAnswerTakesNothingBackThatWasPaid) {
    GoHome();
    ASSERT_TRUE(Visit(eScreens::StoreScreen));
    const auto rider = CharacterManager::Instance().OwnedSuperStars().front();
    CampaignEnergy& held = BackendDataManager::instance->playerProfileData.data.energy;
    ChangeAccount([&](service::Account& account) {
        account.ChangeSuperstar(rider->m_characterId).upgrade_health = rider->m_upgradeHealth = 20;
        account.profile.energy.energy = held.energy = 5;
    });
    CountAnswers();
    m_proxy.SpoilNext("/inventory", {AnswerLate});
    m_proxy.SpoilNext("/energy", {AnswerLate});
    m_world.NewObject("Rest").Add<SuperstarRest>();
    // The questions about recovery must leave before anything is paid, so that their late answers
    // are the older ones.
    Run(0.2);
    OzyXManager::instance->UpdateBikeRepairStatus({}, {}, rider->m_characterId, "full");
    PressInTurn({"Tabs/Energy", "ENERGY_FULL/Offer/Buy"});
    EXPECT_TRUE(RunUntil([&] { return rider->m_upgradeHealth == 100 && held.energy == held.max_energy; }));
    Http::Get().WaitForAll(60);
    Run(0.1);
    EXPECT_EQ(rider->m_upgradeHealth, 100);
    EXPECT_EQ(held.energy, held.max_energy);
}
