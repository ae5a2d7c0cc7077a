// A new level: its popup brings the rewards of all that are still open.
#include "game/backend/BackendDataManager.h"
#include "game/backend/ServerSidePlayerPref.h"
#include "game/economy/RewardRow.h"
#include "game/progression/player/UILevelUpPopup.h"
#include "game/shell/PopupManager.h"
#include "service/Account.h"
#include "tests/shell/GameTest.h"

namespace {

class LevelUpTest : public GameTest {
protected:
    // As after a race whose popup never came.
    static void Reach(int level) {
        service::Database database(engine::DataFolder() + "service.db");
        service::Account account(database, Profile().id);
        account.ChangeScores().XP = 1'000'000;
        account.Save();
        Profile().scores.LEVEL = level;
        ServerSidePlayerPref::pInstance().SetInt("m_levelUpMilestone", level);
    }
    static PlayerProfileAPIData& Profile() { return BackendDataManager::instance->playerProfileData.data; }
    static int Coins() { return Profile().wallet.GetCurrency("COIN"); }
};

TEST_F(LevelUpTest, ClaimsEveryLevelThatIsOpenOnce) {
    GoHome();
    Reach(3);
    const int coins = Coins();
    PopupManager::Instance->ShowToClose(ePopupName::LevelUpPopup);
    ASSERT_TRUE(RunUntil([&] { return Coins() > coins; }));
    EXPECT_EQ(Coins(), coins + 250 + 300 + 350);
    Press("Continue");
    EXPECT_FALSE(PopupManager::Instance->IsPopup());

    PopupManager::Instance->ShowToClose(ePopupName::LevelUpPopup);
    Run(1);
    EXPECT_EQ(Coins(), coins + 250 + 300 + 350);
    EXPECT_EQ(PopupManager::Instance->GetCurrentPopup()->m_popupName, ePopupName::LevelUpPopup) << "without an error";
}

} // namespace
