// The progress of a download is shown only while the player has to wait for it.
#include "game/content/bundles/BundleWait.h"
#include "game/shell/popups/PopupManager.h"
#include "tests/shell/GameTest.h"

TEST_F(GameTest, WaitsForDownloadsAreShownInMenusAndNotAtHome) {
    GoHome();
    const auto isTold = [] {
        const auto& popup = PopupManager::Instance->GetCurrentPopup();
        return PopupManager::Instance->IsPopup() && popup->m_popupName == ePopupName::DownloadAssetsPopup;
    };
    {
        const BundleWait::Turn turn(m_world.FindFirst<BundleWait>());
        Run(3);
        EXPECT_FALSE(PopupManager::Instance->IsPopup());
        SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::CampaignSelectScreen);
        ASSERT_TRUE(RunUntil(isTold));
        Press("Close");
        Run(3);
        EXPECT_FALSE(isTold()) << "the player goes on without";
        EXPECT_TRUE(IsShown(eScreens::CampaignSelectScreen));
    }
    Run(0.1);
    std::optional<BundleWait::Turn> turn(m_world.FindFirst<BundleWait>());
    ASSERT_TRUE(RunUntil(isTold));
    turn.reset();
    Run(0.1);
    EXPECT_FALSE(isTold());
}
