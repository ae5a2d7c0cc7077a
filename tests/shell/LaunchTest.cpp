// From the launch scene to the home screen, with the game's own layouts and the real service.
#include "game/backend/BackendDataManager.h"
#include "game/backend/ErrorHandler.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/backend/ozyx/Response.h"
#include "game/progression/CharacterManager.h"
#include "game/roster/stage/MainMenu3dController.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/Utilities.h"
#include "game/shell/popups/GenericErrorPopUp.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/popups/ToastMessage.h"
#include "game/shell/screens/BackKeyHandler.h"
#include "game/shell/screens/UIHUD.h"
#include "tests/shell/GameTest.h"

using namespace engine;

class LaunchTest : public GameTest {};

TEST_F(LaunchTest, ReachesTheHomeScreen) {
    Launch();
    // An ASSERT, since what follows counts on the home screen and the roster being there.
    ASSERT_TRUE(RunUntil([this] { return IsHome() && !CharacterManager::Instance().OwnedSuperStars().empty(); }));
    EXPECT_EQ(GameManager::instance->m_gameState, eGameState::Menu_1);
    EXPECT_FALSE(BackendDataManager::instance->playerProfileData.data.username.empty());
    EXPECT_FALSE(PopupManager::Instance->IsPopup());
    EXPECT_FALSE(GameManager::instance->currentSelectedCharId.empty());
    const Object& badge = *UIHUD::Instance->m_inboxBadgeCountGO; // a word of welcome and a gift
    EXPECT_TRUE(RunUntil([&] { return badge.IsActive() && UIHUD::Instance->m_inboxBadgeCountText->m_text == "2"; }));
    EXPECT_TRUE(RunUntil([] { return Utilities::GetCurrencyBasicTypes("ROAD_CASE") == CurrencyBasicType::RaceCase; }));

    const auto angle = [] {
        return WrapAngle(ToEuler(MainMenu3dController::Instance->m_cameraParentObject->m_local.rotation).y);
    };
    const auto step = [this](int frames) {
        // Exact frames instead of RunUntil, so the angle is checked at a known moment: 60 frames
        // are 1.2 seconds, 80 are 1.6.
        for (int i = 0; i < frames; ++i) m_world.Frame(0.02), m_world.EndFrame();
    };
    step(60);
    Input::Get().TouchBegan(-1, {1200, 700}); // a drag on the open ground turns the stage
    step(1);
    Input::Get().TouchMoved(-1, {1300, 700});
    step(1);
    // The drag went 100 units to the right, so each turns the stage by a quarter. Once let go, it
    // swings back to 0.
    EXPECT_NEAR(angle(), 25, 0.1);
    Input::Get().TouchEnded(-1, {1300, 700});
    step(80);
    EXPECT_NEAR(angle(), 0, 0.01);

    Input::Get().m_onBack.Raise(); // asks before it quits
    EXPECT_TRUE(PopupManager::Instance->IsPopup());
    Input::Get().m_onBack.Raise();
    EXPECT_FALSE(PopupManager::Instance->IsPopup());
    EXPECT_TRUE(IsHome());
}

TEST_F(LaunchTest, WaitsForALostServerAndGoesOn) {
    BackKeyHandler::IS_BACK_KEY_AVAILABLE = false; // as in a new process
    // Stopped before the launch, so that already the first contact fails.
    StopService();
    Launch();
    ASSERT_TRUE(RunUntil([] { return GenericErrorPopUp::Instance != nullptr; }));
    EXPECT_FALSE(IsHome());
    Input::Get().m_onBack.Raise();
    EXPECT_EQ(ToastMessage::Instance->m_displayText->m_text, LocalizationUtility::GetTermValue("Back key not allowed"));
    StartService();
    // No button is pressed here: with the service back, the game has to connect by itself and take
    // its popup away.
    EXPECT_TRUE(RunUntil([this] { return IsHome() && !PopupManager::Instance->IsPopup(); }, 20));
}

TEST_F(LaunchTest, AFullDiskIsNotToldAsALostConnection) {
    GoHome();
    SetDataFolder("/proc"); // has no room at all
    // Gives the first line of the popup, or all of it if there is no line break, and hides it, so
    // that the next reading cannot find an old popup.
    const auto read = [] {
        const std::string text = PopupManager::Instance->GetCurrentPopup()->_TextBody->m_text;
        PopupManager::Instance->HideAll();
        return text.substr(0, text.find('\n'));
    };
    const std::string diskFull = LocalizationUtility::GetTermValue("DISK_FULL");
    PopupManager::Instance->ShowNoInternetPopup();
    EXPECT_EQ(read(), diskFull);
    // A server error takes another way to a popup than the call above, but must name the same
    // cause.
    ErrorHandler::HandleError({.code = OzyX::ResopnseCode::ERR_SERVER_ERROR}, "", "");
    EXPECT_EQ(read(), diskFull);
    SetDataFolder(m_folder);
    PopupManager::Instance->ShowNoInternetPopup();
    // With the folder back the full disk must no longer be named, so the cause may not be
    // remembered from before.
    EXPECT_NE(read(), diskFull);
}

// Each failed login reports an error.
TEST_F(LaunchTest, AServerThatRefusesForAWhileLeavesNoPopupsBehind) {
    // A reference into the shared setting: what is assigned here holds for the logins that follow,
    // so the right value is kept and put back below.
    std::string& key = OzyX::OzyXSetting::Instance().secretKeyProduction;
    const std::string right = std::exchange(key, "another");
    Launch();
    Run(10);
    EXPECT_TRUE(PopupManager::Instance->IsPopup());
    key = right;
    EXPECT_TRUE(RunUntil([this] { return IsHome(); }));
    // Whatever ten seconds of failure brought up must be gone by now, not just the topmost popup.
    EXPECT_FALSE(PopupManager::Instance->IsPopup());
}
