// The player's profile: statistics from the server, and the name, which others see, too.
#include "game/backend/BackendDataManager.h"
#include "game/player/UIPlayerprofileHUD.h"
#include "game/records/PublicId.h"
#include "game/shell/popups/GenericPopup.h"
#include "game/shell/popups/PopupManager.h"
#include "service/Database.h"
#include "tests/shell/GameTest.h"

using namespace engine;

namespace {

class PlayerProfileTest : public GameTest {
protected:
    static PlayerProfileAPIData& Profile() { return BackendDataManager::instance->playerProfileData.data; }
    static Object& Screen() { return ScreenController::Instance->GetCurrentScreen()->GetObject(); }
    static std::string Read(const std::string& name) { return FindNamed<Label>(Screen(), name).m_text; }
    // Null without a popup, so conditions that wait can call it at any time; dynamic_cast passes
    // the null on.
    static UiPopup* Popup() {
        return PopupManager::Instance->IsPopup() ? PopupManager::Instance->GetCurrentPopup() : nullptr;
    }
    // Replaces the whole text of the focused field. One must have the focus, since the pointer is
    // used unchecked.
    static void Type(const std::string& text) {
        TextInput& field = *TextInput::GetFocused();
        while (!field.m_text.empty()) field.Erase();
        field.Type(text);
    }
    // Opens the service's database a second time to read the stored name, independent of the
    // game's own copy.
    std::string AskForName() {
        service::Database database(m_folder + "service.db");
        return database.Load<PlayerProfileAPIData>(Profile().id, "profile")->username;
    }
};

TEST_F(PlayerProfileTest, ShowsWhatTheRacesHaveComeTo) {
    GoHome();
    PlayerLevelDetails& scores = Profile().scores;
    scores.LEVEL = 7, scores.XP = 2100;
    scores.TOTAL_MATCH = 3, scores.TOTAL_WIN = 2;
    scores.LASTMANSTANDING_SURVIVAL_TIME = 59.9f;
    ASSERT_TRUE(Visit(eScreens::PlayerProfileScreen));
    // 2 of 3 is 66.67 percent, cut rather than rounded. The 59.9 seconds become 59 below in the
    // same way.
    EXPECT_EQ(Read("Won/Value"), "66%");
    // 2100 points are 75 into a level that spans 600, so level 7 begins at 2025.
    EXPECT_EQ(Read("XPBar/Label"), "75/600");
    EXPECT_EQ(Read("Id/Number"), PublicId(Profile().id)) << "not the id itself, which opens the account";

    Press("Head/Previous"); // from the first page to the last
    Object& rows = FindNamed(Screen(), "Head/Rows");
    EXPECT_EQ(FindNamed<Label>(rows.GetChild(4), "Count").m_text, "59");
    // The first step leads from the last page round to the first, the second to the page after it.
    Press("Head/Next");
    Press("Head/Next");
    EXPECT_FALSE(rows.GetChild(5).IsActive()) << "the vault run has five figures";

    Press("Tabs/Levels");
    // The bar starts at 26 and grows by 265 per level gained: six steps for level 7, 1616 in all.
    EXPECT_FLOAT_EQ(FindNamed<Rect>(Screen(), "Ground/Bar").m_size.x, 26 + 6 * 265);
    EXPECT_EQ(Read("Next/Star/Level"), "8");

    Press("Tabs/Profile");
    scores.TOTAL_MATCH = 4;
    // The screen is left and entered again, as it takes the figures when it opens.
    ASSERT_TRUE(Visit(eScreens::HomeScreen) && Visit(eScreens::PlayerProfileScreen));
    EXPECT_EQ(Read("Races/Value"), "4") << "another race was run";
}

TEST_F(PlayerProfileTest, TakesANameThatIsFreeAndDecent) {
    GoHome();
    service::Database database(m_folder + "service.db");
    PlayerProfileAPIData other;
    other.id = "other", other.username = "Taken1";
    database.AddUser(other.id, "another device");
    database.Save(other.id, "profile", "", other);
    ASSERT_TRUE(Visit(eScreens::PlayerProfileScreen));
    const std::string old = Profile().username;

    Press("Name/Edit");
    // Differs from "Taken1" only in case and must still count as taken. The service decides, so
    // the answer needs a wait.
    Type("tAKEN1");
    Press("Continue");
    ASSERT_TRUE(RunUntil([] { return dynamic_cast<GenericPopup*>(Popup()) != nullptr; }));
    PopupManager::Instance->OnBackKey();
    ASSERT_EQ(Popup()->m_popupName, ePopupName::EnterNamePopup);
    EXPECT_EQ(AskForName(), old);

    // Type works on the focused field, so the focus is given back after the error.
    FindNamed<TextInput>(Popup()->GetObject(), "Field").Focus(true);
    Type("TheADMIN");
    Press("Continue");
    // This name is refused without a wait, and the field is emptied but keeps the focus for the
    // next Type.
    EXPECT_EQ(FindNamed<TextInput>(Popup()->GetObject(), "Field").m_text, "");

    // Without signs and blanks this leaves "bAnnMarie2b", 11 characters, of which the first 10
    // become the name.
    Type("<b>Ann-Marie 2</b>");
    Press("Continue");
    ASSERT_TRUE(RunUntil([] { return !Popup(); }));
    EXPECT_EQ(Profile().username, "bAnnMarie2");
    EXPECT_EQ(AskForName(), "bAnnMarie2");
    EXPECT_EQ(Read("Name/Field/Text"), "bAnnMarie2");

    Press("Name/Field"); // in its place, without a popup
    Type("Bo7");
    Press("Name/Save/Take");
    ASSERT_TRUE(RunUntil([] { return Profile().username == "Bo7"; }));
    ASSERT_TRUE(Visit(eScreens::HomeScreen));
    // The profile keeps the capital letter, while this label shows the name in small letters.
    EXPECT_EQ(m_world.FindFirst<UIPlayerprofileHUD>()->hud_playerName_Text->m_text, "bo7");
}

} // namespace
