// The season as a player uses it: its rewards, and the pass, each once.
#include "engine/interface/Elements.h"
#include "engine/network/Http.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/FetchUsersSeasonProgressionManager.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/GameData.h"
#include "game/content/rewards/RewardList.h"
#include "game/economy/inbox/InboxSystem.h"
#include "game/economy/store/IAPManager.h"
#include "game/home/UiHomeScreen.h"
#include "game/leagues/multiplayer/UiPVPScreen.h"
#include "game/leagues/season/ReceivedRewardsScreen.h"
#include "game/leagues/season/SeasonButtonScript.h"
#include "game/leagues/season/SeasonManager.h"
#include "game/shell/GameManager.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/popups/ToastMessage.h"
#include "service/Clock.h"
#include "tests/shell/GameTest.h"

using namespace engine;

namespace {

class SeasonScreenTest : public GameTest {
protected:
    SeasonScreenTest() {
        service::ReadMachineClock = [] { return DateTime(2026, 2, 6, 8); }; // the ninth day of a season
        GoHome();
        SetScore(160); // as after some days of the season
        BackendDataManager::instance->playerProfileData.data.scores.LEVEL = 5;
    }
    static void SetScore(int score) { // two tiers need 150
        ChangeAccount([score](service::Account& account) { account.profile.scores.FLAGS = score; });
    }
    static const PlayerProfileAPIData& Profile() { return BackendDataManager::instance->playerProfileData.data; }
    static const FetchUsersSeasonProgressionMilestone& Tier(std::size_t index) {
        return BackendDataManager::instance->usersSeasonProgression->data.milestone_details.milestones[index];
    }
    void OpenSeason() {
        Press("Doors/Season");
        ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::SeasonChallengesScreen) && Tier(1).is_completed; }));
        Press("Tabs/Rewards");
        Run(0.5);
    }
};

TEST_F(SeasonScreenTest, EachRewardIsClaimedOnceAndARefusedOneStays) {
    OpenSeason();
    const int coins = BackendDataManager::GetCurrency("COIN");
    const auto claim = [this] {
        Press("Free/Claim");
        for (int reply = 0; reply < 3; ++reply) { // to the claim and to the request that follows it
            Http::Get().WaitForAll(60);
            Run(0.2);
        }
        PopupManager::Instance->HideAll();
    };
    claim();
    EXPECT_NE(Tier(0).can_claim_base_reward, Tier(1).can_claim_base_reward) << "one of the two";
    SetScore(0);
    claim();
    EXPECT_TRUE(SeasonButtonScript::IsRewardWaiting());
    EXPECT_LT(BackendDataManager::GetCurrency("COIN"), coins + 125 + 150);
    SetScore(160);
    claim();
    claim(); // of nothing
    EXPECT_EQ(BackendDataManager::GetCurrency("COIN"), coins + 125 + 150);
    EXPECT_FALSE(SeasonButtonScript::IsRewardWaiting());
}

TEST_F(SeasonScreenTest, AProgressionFromBeforeAClaimDoesNotOfferItsRewardAgain) {
    OpenSeason();
    auto& progression = BackendDataManager::instance->usersSeasonProgression;
    const auto before = progression;
    const auto claim = [&] {
        const bool isOffered = Input::Get().Press("Free/Claim"); // returns before the answer
        progression = before;
        FetchUsersSeasonProgressionManager::usersSeasonProgressionFetchedEvent.Raise("");
        return isOffered;
    };
    EXPECT_TRUE(claim());
    EXPECT_TRUE(claim()) << "the other tier's";
    EXPECT_FALSE(claim());
}

TEST_F(SeasonScreenTest, WhoeverIsElsewhereHearsThatThePassHasCome) {
    BackendDataManager::instance->playerProfileData.data.scores.LEVEL = 1; // no news of a level may cover this
    ASSERT_TRUE(RunUntil([] { return GameManager::instance->m_isShopOpen; }));
    IAPManager::Instance->Purchase(BackendDataManager::instance->seasonStaticData->data.package_ids.android);
    Press("Question/Pay");
    EXPECT_TRUE(RunUntil([] { return ToastMessage::Instance->m_displayText->m_text == "The pass is yours!"; }));
    EXPECT_TRUE(Profile().has_season_pass);
}

TEST_F(SeasonScreenTest, ThePassIsBoughtOnceAndOpensItsRewards) {
    OpenSeason();
    Press("GetPass");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::SeasonPassPuchaseScreen); }));
    Press("Offer/Buttons/Buy");
    Press("Question/Leave");
    ASSERT_TRUE(Shows(ePopupName::GenericPopup));
    PopupManager::Instance->GetCurrentPopup()->ButtonPressInvoke(0);
    EXPECT_FALSE(Profile().has_season_pass);

    Press("Offer/Buttons/Buy");
    Press("Question/Pay");
    ASSERT_TRUE(Shows(ePopupName::GenericPopup));
    EXPECT_TRUE(Profile().has_season_pass);
    PopupManager::Instance->GetCurrentPopup()->ButtonPressInvoke(0);
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::ReceivedRewardsScreen); }));
    Run(5);
    std::size_t things = 0, listed = 0;
    for (std::size_t tier : {0, 1}) // the tiers that are reached
        things +=
            ListRewards(
                BackendDataManager::instance->seasonStaticData->data.milestones[tier].season_pass_reward.reward_items)
                .size();
    const Object& rows =
        *dynamic_cast<ReceivedRewardsScreen&>(*ScreenController::Instance->GetScreen(eScreens::ReceivedRewardsScreen))
             .rewardsParent;
    for (std::size_t i = 0; i < rows.GetChildCount(); ++i) listed += rows.GetChild(i).IsActiveSelf();
    EXPECT_EQ(listed, things);
    Press("Continue");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::SeasonChallengesScreen); }));
    Run(1);
    const Object& screen = ScreenController::Instance->GetScreen(eScreens::SeasonChallengesScreen)->GetObject();
    EXPECT_FALSE(screen.Find("Head/GetPass")->IsActive()) << "not offered again";
    while (Tier(0).can_claim_base_reward || Tier(1).can_claim_base_reward) {
        Press("Free/Claim");
        ASSERT_TRUE(Shows(ePopupName::RewardPopup));
        PopupManager::Instance->HideAll();
        Http::Get().WaitForAll(60);
        Run(0.2);
    }
    EXPECT_TRUE(SeasonButtonScript::IsRewardWaiting()) << "those of the pass";
    Press("Pass/Claim");
    ASSERT_TRUE(Shows(ePopupName::RewardPopup));
    EXPECT_NE(Tier(0).can_claim_premium_reward, Tier(1).can_claim_premium_reward) << "one of the two";
}

TEST_F(SeasonScreenTest, APerkNamesWhatIsMissing) {
    OpenSeason();
    const Object& perks =
        *ScreenController::Instance->GetScreen(eScreens::SeasonChallengesScreen)->GetObject().Find("PerksPanel/Perks");
    const auto readLast = [&] {
        Press("Tabs/Rewards");
        Press("Tabs/Perks");
        return perks.GetChild(perks.GetChildCount() - 1).Find("State/Text")->Get<Label>()->m_text;
    };
    EXPECT_EQ(readLast(), "With the pass") << "flags alone do not bring it";
    BackendDataManager::instance->playerProfileData.data.has_season_pass = true;
    EXPECT_EQ(readLast(), "With 1500 flags");
}

TEST_F(SeasonScreenTest, EachTierShowsItselfOnceWhereverItsPointsCome) {
    OpenSeason();
    EXPECT_FALSE(PopupManager::Instance->IsPopup());
    const auto reach = [this](int score) {
        SetScore(score);
        OzyXManager::instance->FetchUsersSeasonProgression(BackendDataManager::instance->seasonStaticData->data.id);
        ASSERT_TRUE(Shows(ePopupName::TierIncrementPopup));
        Press("Continue");
    };
    reach(225);
    EXPECT_FALSE(PopupManager::Instance->IsPopup());
    ASSERT_TRUE(Visit(eScreens::HomeScreen));
    PopupManager::Instance->ShowToClose(ePopupName::ChallengesProgressPopup);
    Run(0.5);
    reach(1500); // the last one
    EXPECT_EQ(PopupManager::Instance->GetCurrentPopup()->m_popupName, ePopupName::ChallengesProgressPopup);
    PopupManager::Instance->HideAll();
    ASSERT_TRUE(Visit(eScreens::SeasonChallengesScreen));
    Http::Get().WaitForAll(60);
    Run(0.5);
    EXPECT_FALSE(PopupManager::Instance->IsPopup());
}

TEST_F(SeasonScreenTest, ATierShowsTheSuperstarThatWaitsInThePass) {
    OpenSeason();
    PopupManager::Instance->ShowToClose(ePopupName::TierIncrementPopup);
    const Object& ahead = *PopupManager::Instance->GetCurrentPopup()->GetObject().Find("Moment/Pass/Ahead/Row");
    EXPECT_EQ(ahead.GetChild(ahead.GetChildCount() - 1).Find("Name")->Get<Label>()->m_text, "Selva Orthene");
}

TEST_F(SeasonScreenTest, NothingCoversItAfterALostRace) {
    PopupManager::Instance->ShowToClose(ePopupName::OnLoseUpgradePromptPopup);
    PopupManager::Instance->ShowToClose(ePopupName::ChallengesProgressPopup);
    Run(0.5);
    Press("Buttons/All");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::SeasonChallengesScreen); }));
    EXPECT_FALSE(PopupManager::Instance->IsPopup());
}

TEST_F(SeasonScreenTest, AWeekOpensWhenItHasCome) {
    OpenSeason();
    Press("Tabs/Challenges");
    const Object& panel = *ScreenController::Instance->GetScreen(eScreens::SeasonChallengesScreen)
                               ->GetObject()
                               .Find("ChallengesPanel/Weeks");
    const Object &tabs = *panel.Find("Weeks/Tabs"), &cards = *panel.Find("Challenges/List/Cards"),
                 &locked = *panel.Find("Locked/Text");
    ASSERT_EQ(tabs.GetChildCount(), 5u);
    for (std::size_t week = 0; week < 5; ++week)
        EXPECT_EQ(tabs.GetChild(week).Find("Lock")->IsActive(), week > 2) << week;
    Press("Weeks/Left"); // there is nothing before today
    for (int week = 0; week < 5; ++week) {
        EXPECT_EQ(locked.IsActive(), week > 2) << week;
        EXPECT_EQ(cards.GetChildCount(), week > 2 ? 0 : 3) << week;
        Press("Weeks/Right");
    }
    Press("Premium");
    EXPECT_FALSE(locked.IsActive());
    EXPECT_EQ(cards.GetChildCount(), 2u) << "one a week";
    EXPECT_FALSE(tabs.GetChild(4).Get<Toggle>()->m_isOn) << "they are of all weeks";
    service::ReadMachineClock = [] { return DateTime(2026, 2, 13, 8); };
    OzyX::GameData::Instance().SetServerTime(service::ReadMachineClock());
    EXPECT_TRUE(RunUntil([&] { return !tabs.GetChild(3).Find("Lock")->IsActive(); })) << "while the screen is shown";
}

TEST_F(SeasonScreenTest, TheNextOneShowsItselfInEveryMenu) {
    const auto expectNext = [this](const Label& text, DateTime (*clock)()) {
        SeasonManager& season = SeasonManager::Instance();
        Http::Get().WaitForAll(60); // an answer under way would set the old end again
        Run(0.1);
        const DateTime end = season.dt_endTime;
        service::ReadMachineClock = clock;
        season.dt_endTime = OzyX::GameData::ServerNow() - TimeSpan::FromSeconds(60);
        const std::string before = text.m_text;
        EXPECT_TRUE(RunUntil([&] { return season.dt_endTime > end; }));
        EXPECT_TRUE(RunUntil([&] { return text.m_text != before; })) << before;
        Run(1); // by then the game knows that the next one runs
    };
    Http::Get().WaitForAll(60);
    Run(0.1);
    const int gifts = InboxSystem::Instance().CountUnclaimedRewards();
    expectNext(*dynamic_cast<UiHomeScreen&>(*ScreenController::Instance->GetCurrentScreen()).seasonNameText,
               [] { return DateTime(2026, 2, 26, 8); });
    EXPECT_TRUE(RunUntil([gifts] { return InboxSystem::Instance().CountUnclaimedRewards() > gifts; }));
    ASSERT_TRUE(Visit(eScreens::PVPScreen));
    expectNext(*dynamic_cast<UiPVPScreen&>(*ScreenController::Instance->GetCurrentScreen()).m_seasonName,
               [] { return DateTime(2026, 3, 26, 8); });

    IAPManager::Instance->Purchase(BackendDataManager::instance->seasonStaticData->data.package_ids.android);
    Press("Question/Pay");
    ASSERT_TRUE(RunUntil([] { return Profile().has_season_pass; }));
    ASSERT_TRUE(Visit(eScreens::SeasonPassPuchaseScreen));
    const Object& offer = *ScreenController::Instance->GetCurrentScreen()->GetObject().Find("Offer/Buttons/Buy");
    EXPECT_FALSE(offer.Get<Button>()->m_isInteractable);
    expectNext(*offer.Find("Label")->Get<Label>(), [] { return DateTime(2026, 4, 23, 8); });
    EXPECT_TRUE(offer.Get<Button>()->m_isInteractable) << "the next one's pass is for sale";

    ASSERT_TRUE(Visit(eScreens::InboxScreen));
    Http::Get().WaitForAll(60);
    Run(0.1);
    const Object& tab = *ScreenController::Instance->GetCurrentScreen()->GetObject().Find("Tabs/Rewards");
    expectNext(*tab.Find("Badge/Count")->Get<Label>(), [] { return DateTime(2026, 5, 21, 8); });
}

TEST(SeasonTime, TellsWhenAWeekBeginsAlsoWithLastSeasonsFile) {
    World world;
    FetchSeasonStaticDataData file;
    file.start_time = "2026-01-01T00:00:00Z", file.end_time = "2026-01-29T00:00:00Z";
    SeasonManager season;
    season.SetSeason(file, "");
    season.dt_endTime = DateTime::UtcNow() + TimeSpan::FromDays(20); // the ninth day has begun
    EXPECT_EQ(season.GetTimeToWeek(3).Days(), 5);
    EXPECT_EQ(season.GetTimeToWeek(4).Days(), 12);
    EXPECT_EQ(season.GetTimeToWeek(2), TimeSpan());
}

TEST(SeasonTime, IsWrittenWithItsTwoOrThreeLargestParts) {
    const std::pair<int, const char*> cases[] = {{24 * 3600, "01d 00h 00m"},
                                                 {24 * 3600 - 1, "23h:59m59s"},
                                                 {13 * 60 + 7, "13m:07s"},
                                                 {59, "59s"},
                                                 {0, "00s"},
                                                 {-7, "07s"}};
    for (const auto& [seconds, text] : cases)
        EXPECT_EQ(SeasonButtonScript::GetTimeRemainingText(TimeSpan::FromSeconds(seconds)), text);
}

} // namespace
