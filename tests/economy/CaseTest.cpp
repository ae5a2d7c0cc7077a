// Race chests as a player meets them, with the real service behind: slots, popup, and the cards that come out.
#include "engine/network/Http.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/ozyx/GameData.h"
#include "game/economy/cases/ChestPress.h"
#include "game/economy/cases/LootCaseOpenScreen.h"
#include "game/economy/cases/RaceChestManager.h"
#include "game/progression/MySuperStar.h"
#include "game/shell/GameManager.h"
#include "game/shell/GlobalTimeManager.h"
#include "game/shell/WaitTexts.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/settings/QualityIdentifier.h"
#include "tests/shell/GameTest.h"

#include <algorithm>

using namespace engine;

namespace {

// Plays the whole game against the service and gives the tests access to the chest manager, the
// opening screen and the wallet. Rewards are put into the account first and then carried over to
// the game, as the changes in a reply would be.
class CaseTest : public GameTest {
protected:
    void GoHomeWith(const RewardItem& reward) {
        GoHome();
        // Waits for the chest list before touching the account, so the changes are applied to
        // chests that are already there.
        EXPECT_TRUE(RunUntil([] { return Chests().IsUserListLoaded(); }));
        ApiResponse::DataUpdatedResponse changes;
        ChangeAccount([&](service::Account& account) {
            account.Give(reward);
            changes = account.GetChanges();
        });
        GameManager::instance->UpdateLocalData(&changes, nullptr);
        // A granted case counts as arrived once its chest holds a reward. With an empty reward
        // there is nothing to wait for.
        for (const GameItem& chest : Items(reward.lootbox))
            EXPECT_TRUE(RunUntil([&] { return !Find(chest.id.c_str()).rewardChests.empty(); }));
        Run(0.5);
    }
    static RaceChestManager& Chests() { return *RaceChestManager::Instance; }
    // The pointer is used unchecked, so the id must be one that the manager knows.
    static Chest& Find(const char* id) { return *Chests().GetChestByID(id); }
    static int Units(const char* currency) { return BackendDataManager::GetCurrency(currency); }
    // Waits until the opening screen is shown. The manager's own IsOpening, used below, already
    // holds while the answer is awaited.
    bool IsOpening() {
        return RunUntil([this] { return IsShown(eScreens::LootCaseOpenScreen); });
    }
    LootCaseOpenScreen& Screen() {
        return dynamic_cast<LootCaseOpenScreen&>(*ScreenController::Instance->GetScreen(eScreens::LootCaseOpenScreen));
    }
    // The taps land the case, open it, and show all cards.
    void TapThrough() {
        for (int i = 0; i < 3; ++i) Press("LootCaseOpenScreen/Ground");
        EXPECT_TRUE(RunUntil([this] { return Screen().uiPanel->IsActive(); }));
    }
};

TEST_F(CaseTest, AFreeOneOpensForAVideoWatchedToItsEnd) {
    GoHomeWith({});
    Press("FREE_CASE");
    Press("RewardedVideo/Leave");
    Run(0.5);
    // An abandoned video must not use up the case.
    EXPECT_EQ(Find("FREE_CASE").GetState(), ChestState::Collect) << "left early";
    Press("FREE_CASE");
    Run(7);
    Press("RewardedVideo/Take");
    ASSERT_TRUE(IsOpening());
    // The case goes back to its timer while the opening screen is still up, before any card has
    // been looked at.
    EXPECT_TRUE(RunUntil([] { return Find("FREE_CASE").GetState() == ChestState::Timer; }));
    TapThrough();
    Press("Ways/Continue");
    ASSERT_TRUE(RunUntil([this] { return IsHome(); }));

    // The clock jumps decades ahead, yet nearly all of the four hours remain: the timer must not
    // follow a time that the player can set.
    GlobalTimeManager::instance->SetGlobalTime(DateTime(2100, 1, 1)); // the device's clock
    EXPECT_EQ(Find("FREE_CASE").GetState(), ChestState::Timer);
    EXPECT_GT(Find("FREE_CASE").GetTimeRemaining().TotalHours(), 3.9);
    Press("FREE_CASE"); // its popup shows the remaining time
    EXPECT_EQ(PopupManager::Instance->GetCurrentPopup()->m_popupName, ePopupName::RaceCasePopup);
}

// Its answer may take seconds, and the button is still there.
TEST_F(CaseTest, AFreeOneThatIsBeingOpenedAsksForNoSecondVideo) {
    GoHomeWith({});
    Press("FREE_CASE");
    Run(7);
    Press("RewardedVideo/Take");
    // This is the gap between the video's end and the answer, when the button can still be
    // pressed.
    ASSERT_TRUE(RunUntil([] { return Chests().IsOpening(); }));
    Press("FREE_CASE");
    // Press gives false when there is no such button to press, which shows that no second video
    // has started.
    EXPECT_FALSE(Input::Get().Press("RewardedVideo/Leave"));
    EXPECT_TRUE(IsOpening());
}

TEST_F(CaseTest, TheBackKeyEndsTheVideoAlsoWhenAScreenHasOpenedBelow) {
    GoHomeWith({});
    Press("FREE_CASE");
    ASSERT_TRUE(Visit(eScreens::StoreScreen)); // as an upgrade that is answered late opens its own
    // The event is raised directly. It must end the video and leave the store beneath it open.
    Input::Get().m_onBack.Raise();
    Run(1);
    EXPECT_TRUE(IsShown(eScreens::StoreScreen));
    EXPECT_FALSE(Input::Get().Press("RewardedVideo/Leave"));
}

TEST_F(CaseTest, KeysBuyOneAndGemsOpenItAtOnce) {
    RewardItem reward;
    reward.currency = {{"ARENA_RACE_KEY", 5}, {"GEMS", 100}};
    GoHomeWith(reward);
    // Read after the gift has arrived, so that it holds whatever the account had before as well.
    const int gems = Units("GEMS");
    Press("ARENA_CASE");
    ASSERT_TRUE(RunUntil([] { return Find("ARENA_CASE").GetState() == ChestState::Timer; }));
    EXPECT_EQ(Units("ARENA_RACE_KEY"), 0);
    EXPECT_EQ(Find("ARENA_CASE").GetGemsRequired(), 18) << "three hours at ten minutes a gem";
    Press("ARENA_CASE");
    Press("Buttons/Gems"); // a second press, too early for the popup that has just opened
    Run(0.5);
    EXPECT_EQ(Units("GEMS"), gems);
    Press("Buttons/Gems");
    ASSERT_TRUE(IsOpening());
    // The case may itself contain gems, and these have to be added to the expected balance: 100
    // gems before and 5 won would leave 87.
    int won = 0;
    for (const GameItem& item : Items(Chests().rewardsRecieved->currency)) won += item.id == "GEMS" ? item.units : 0;
    EXPECT_EQ(Units("GEMS"), gems - 18 + won);
    EXPECT_EQ(Find("ARENA_CASE").GetState(), ChestState::Collecting);
}

TEST_F(CaseTest, GemsOpenOneInThePopupWhereKeysHaveJustBoughtIt) {
    RewardItem reward;
    reward.currency = {{"ARENA_RACE_KEY", 5}, {"GEMS", 100}};
    GoHomeWith(reward);
    ASSERT_TRUE(Visit(eScreens::LootBoxScreen));
    // The popup is opened once and stays: its first button spends the keys, and the gems button
    // then has to work on the case just bought.
    Press("ARENA_CASE/Info");
    Run(0.5);
    Press("Buttons/Act");
    ASSERT_TRUE(RunUntil([] { return Find("ARENA_CASE").GetState() == ChestState::Timer; }));
    Run(0.1);
    Press("Buttons/Gems");
    EXPECT_TRUE(IsOpening());
}

TEST_F(CaseTest, OneThatIsAnsweredLateCancelsNoRace) {
    RewardItem reward;
    reward.lootbox = {{"ROAD_CASE", 1}};
    GoHomeWith(reward);
    ASSERT_TRUE(Visit(eScreens::PVPScreen));
    Press("Quick");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::SearchingPlayersScreen); }));
    // The case is pressed directly while opponents are being searched for. Its answer may empty
    // the chest but must not bring up the opening screen, which would end the search.
    PressChest(Find("ROAD_CASE"));
    ASSERT_TRUE(RunUntil([] { return Find("ROAD_CASE").rewardChests.empty(); }));
    EXPECT_TRUE(RunUntil([this] { return m_world.IsSceneLoaded("CommonIngameScene"); }));
}

TEST_F(CaseTest, GrantedOnesOpenOneAfterTheOther) {
    RewardItem reward;
    reward.lootbox = {{"ROAD_CASE", 2}};
    GoHomeWith(reward);
    EXPECT_TRUE(Chests().ValidateBadgeInfo());
    // Both presses come before anything else is run, so the second meets a case whose opening has
    // just begun.
    Input::Get().Press("ROAD_CASE");
    Input::Get().Press("ROAD_CASE"); // an impatient finger opens one
    // Looks at the current screen rather than at what is shown, to catch the moment before the
    // scene has loaded.
    const auto isNext = [] { return ScreenController::Instance->m_currentScreen == eScreens::LootCaseOpenScreen; };
    ASSERT_TRUE(RunUntil(isNext));
    Input::Get().m_onBack.Raise(); // its scene is still loading
    ASSERT_TRUE(IsOpening());
    // One of the two is left, so the double press has used up a single case.
    EXPECT_EQ(Find("ROAD_CASE").rewardChests.size(), 1u);
    TapThrough();
    Press("Ways/Again");
    // The panel of the first case must go before TapThrough is called again, or its wait would be
    // over at once.
    ASSERT_TRUE(RunUntil([this] { return !Screen().uiPanel->IsActive(); })) << "the next one arrives";
    EXPECT_TRUE(Find("ROAD_CASE").rewardChests.empty());
    TapThrough();
    // Both cases are used up, so there is nothing to open again.
    EXPECT_FALSE(Screen().openAgainBtn->IsActive());
}

TEST_F(CaseTest, WhatThePlayerHasTurnsIntoSomethingElseBeforeTheScreenCloses) {
    GoHomeWith({});
    const std::string own = CharacterManager::Instance().OwnedSuperStars().front()->m_characterId;
    // The result is written into the manager by hand, since what a real case holds is left to
    // chance.
    Chests().lastUnlockedChestInfo.chestOpened = "CHAMPION_CASE";
    Chests().rewardsRecieved.emplace();
    Chests().rewardsRecieved->currency = {{"COIN", 100}, {"COMMON_ENHANCER", 8}};
    Chests().rewardsRecieved->inventory = {{own, 1}};
    // The superstar is already owned and turns into 50 gems. Of the 8 enhancers 3 are too many and
    // turn into 30 coins, so they get a card of their own beside the 5 that are kept.
    Chests().liquidated = {{own, 1, {{"GEMS", 50}}}, {"COMMON_ENHANCER", 3, {{"COIN", 30}}}};
    ASSERT_TRUE(Visit(eScreens::LootCaseOpenScreen));
    TapThrough();
    EXPECT_FALSE(Screen().characterPlayBtn->IsActive()) << "an old friend";
    const auto read = [this] {
        std::string texts;
        for (const auto& card : Screen().GetCards()) texts += card->m_countText->m_text + " ";
        return texts;
    };
    EXPECT_EQ(read(), "x1 x100 x5 x3 ");
    // The first press changes the cards into what they are worth, and the screen must stay open.
    // The second press leaves it.
    Press("Ways/Continue");
    EXPECT_EQ(read(), "x50 x100 x5 x30 ");
    Run(1);
    EXPECT_TRUE(IsShown(eScreens::LootCaseOpenScreen));
    Press("Ways/Continue");
    EXPECT_TRUE(RunUntil([this] { return IsHome(); }));
}

TEST_F(CaseTest, ANewSuperstarIsVisitedAndTheCardsStillLieThere) {
    GoHomeWith({});
    const auto& stars = CharacterManager::Instance().AllSuperStars();
    // The test needs at least one superstar that is not owned, as the result is used without a
    // check.
    const auto added = std::ranges::find_if(stars, [](const auto& star) { return !star->m_isOwned; });
    Chests().lastUnlockedChestInfo.chestOpened = "CHAMPION_CASE";
    Chests().rewardsRecieved.emplace();
    Chests().rewardsRecieved->currency = {{"COIN", 100}};
    Chests().rewardsRecieved->inventory = {{(*added)->m_characterId, 1}};
    ASSERT_TRUE(Visit(eScreens::LootCaseOpenScreen));
    TapThrough();
    Press("Ways/Meet");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::SuperStarUnlockScreen); }));
    ScreenController::Instance->ShowScreen(eScreens::LootCaseOpenScreen, true);
    ASSERT_TRUE(IsOpening());
    EXPECT_TRUE(RunUntil([this] { return Screen().uiPanel->IsActive(); }, 10)) << "without a tap";
    // Two rewards went in, but one card is expected after the visit to the superstar.
    EXPECT_EQ(Screen().GetCards().size(), 1u);
    Press("Ways/Continue");
    EXPECT_TRUE(RunUntil([this] { return IsHome(); }));
}

TEST_F(CaseTest, ItsSceneStaysOnlyOnStrongDevices) {
    using QualityControl::QualityIdentifier;
    GoHomeWith({});
    // The strong device comes first and leaves the scene loaded, so the weaker one must really
    // remove it.
    for (const int quality : {2, 1}) {
        QualityIdentifier::QualityLevel = quality;
        ASSERT_TRUE(Visit(eScreens::LootCaseOpenScreen));
        ASSERT_TRUE(Visit(eScreens::HomeScreen));
        EXPECT_EQ(m_world.IsSceneLoaded("LootBox_Final"), quality == 2);
    }
    // The level is static and would otherwise stay low for later tests.
    QualityIdentifier::QualityLevel = QualityIdentifier::Highest;
}

TEST(Chest, ReadsItsTimerOnceMoreWhenItHasRunOut) {
    World world;
    const DateTime now(2026, 5, 1, 12);
    OzyX::GameData::Instance().SetServerTime(now);
    Chest chest;
    chest.gemRequiredPerMin = 10;
    chest.inTimer = true;
    // The field holds minutes per gem, whatever its name says, and a begun gem counts as a whole
    // one: 61.5 / 10 = 6.15 gives 7. Time that has run out costs nothing.
    const std::pair<double, int> prices[] = {{61.5, 7}, {59.99, 6}, {0, 0}, {-30, 0}};
    for (const auto& [minutes, gems] : prices) {
        chest.unlockAt = now + TimeSpan::FromSeconds(minutes * 60);
        EXPECT_EQ(chest.GetGemsRequired(), gems) << minutes;
    }
    // The loop has left the unlock time half an hour in the past. The first call still answers
    // Timer and the next one Collect, so asking changes the chest and the order of these two lines
    // matters.
    EXPECT_EQ(chest.GetState(), ChestState::Timer);
    EXPECT_EQ(chest.GetState(), ChestState::Collect);
    // Whole days are dropped: 26 hours show as 02h.
    EXPECT_EQ(WriteWait(TimeSpan::FromSeconds(26 * 3600 + 5 * 60)), "02h:05m");
    EXPECT_EQ(WriteWait(TimeSpan::FromSeconds(309)), "05m:09s");
    EXPECT_EQ(WriteWait(TimeSpan::FromSeconds(-5)), "00s");
}

TEST_F(CaseTest, OneThatWasOpenedBeforeIsGoneAfterThePress) {
    RewardItem reward;
    reward.lootbox = {{"ROAD_CASE", 1}};
    GoHomeWith(reward);
    // The game is not told of the deletion and still shows the case. The press must bring it in
    // line with the service instead of leaving a case that cannot be opened.
    ChangeAccount([](service::Account& account) { // as if a reply had been lost
        account.Delete("chest", Find("ROAD_CASE").rewardChests.front());
    });
    Press("ROAD_CASE");
    EXPECT_TRUE(RunUntil([] { return Find("ROAD_CASE").rewardChests.empty(); }));
}

} // namespace
