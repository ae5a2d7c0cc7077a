// Achievements and leaderboards: signing in, and what is reported of the player.
#include "engine/platform/GameServices.h"
#include "engine/storage/Preferences.h"
#include "game/partners/games/GPGSAchievementsManager.h"
#include "game/partners/games/GPGSAdapter.h"
#include "game/shell/popups/PopupManager.h"
#include "tests/shell/GameTest.h"

using namespace engine;

namespace {

// Sets the platform's answer to a sign-in.
struct PlatformSays {
    explicit PlatformSays(const char* answer) { setenv("GRINDLAP_GAMESERVICES_ANSWER", answer, 1); }
    ~PlatformSays() { unsetenv("GRINDLAP_GAMESERVICES_ANSWER"); }
};

int CountSteps() {
    int steps = 0;
    for (const auto& goal : GameServices::Get().GetAchievements()) steps += goal.done;
    return steps;
}

bool SignInAtStart() {
    World world;
    GPGSAdapter::Instance().Init();
    for (int i = 0; i < 100; ++i) world.Frame(0.02);
    return GPGSAdapter::Authenicated();
}

TEST(GameServices, ARefusalAtTheFirstStartIsTheLastWordUntilThePlayerAsks) {
    for (const char* answer : {"Refuse", "Fail"}) {
        Preferences::Get().Open("");
        EXPECT_FALSE((PlatformSays(answer), SignInAtStart()));
        EXPECT_FALSE(SignInAtStart()) << "nobody asked for it";
    }
    Preferences::Get().Open("");
    EXPECT_TRUE(SignInAtStart());
    {
        const PlatformSays no("Fail");
        EXPECT_FALSE(SignInAtStart());
    }
    EXPECT_TRUE(SignInAtStart()) << "a later failure changes nothing";
}

class GamesTest : public GameTest {};

TEST_F(GamesTest, NothingIsReportedOfWhoHasSignedOut) {
    GoHome();
    const auto train = [] { GPGSAchievementsManager::UpdateAchievements(ACHIEVEMENT_ID::LEVEL_UP_ANY_SUPERSTAR, 2); };
    ASSERT_TRUE(RunUntil([] { return GPGSAdapter::Authenicated(); }));
    Press("Settings");
    Press("SignOut");
    train();
    EXPECT_EQ(CountSteps(), 0);
    Press("Achievements");
    EXPECT_EQ(PopupManager::Instance->GetCurrentPopup()->m_popupName, ePopupName::SettingPopup);

    Press("SignIn");
    ASSERT_TRUE(RunUntil([] { return GPGSAdapter::Authenicated(); }));
    train();
    train(); // more than the achievement needs
    EXPECT_EQ(CountSteps(), 2);
    Press("Achievements");
    EXPECT_EQ(PopupManager::Instance->GetCurrentPopup()->m_popupName, ePopupName::AchievementsPopup);

    GPGSAdapter::Instance().SignOut();
    std::optional<bool> isSignedIn;
    GameServices::Get().SignIn(false, [&](bool isIn) { isSignedIn = isIn; });
    ASSERT_TRUE(RunUntil([&] { return isSignedIn.has_value(); }));
    EXPECT_FALSE(*isSignedIn) << "the next start does not undo it";
}

TEST_F(GamesTest, TheBestScoreCounts) {
    GoHome();
    ASSERT_TRUE(RunUntil([] { return GPGSAdapter::Authenicated(); }));
    for (const int score : {700, 900, 800}) GPGSAdapter::Instance().SubmitLeaderboardScore("trophies", score);
    const auto scores = GameServices::Get().GetLeaderboards().front().scores;
    const auto own = std::ranges::find(scores, "", &GameServices::Score::name);
    ASSERT_NE(own, scores.end());
    EXPECT_EQ(own->score, 900);
    EXPECT_TRUE(std::ranges::is_sorted(scores, std::greater{}, &GameServices::Score::score));
}

} // namespace
