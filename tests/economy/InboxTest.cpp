// The messages that the service sends to a player.
#include "service/Inbox.h"
#include "game/economy/inbox/InboxSystem.h"
#include "game/shell/popups/ToastMessage.h"
#include "tests/economy/ServiceTest.h"
#include "tests/shell/GameTest.h"

using InboxTest = ServiceTest;

TEST_F(InboxTest, SuperstarsWriteOnceWhenTheyJoin) {
    // Asks the service again at each call, so the counts before and after the gifts can be
    // compared.
    const auto letters = [this] {
        return Ask<InboxApiData>("ListInboxMessages", {}, "", {{"msg_type", "0"}}).m_results;
    };
    const std::size_t before = letters().size();
    // Four gifts bring one letter: the repeated item and the second Tamire item add none, and
    // neither does another item of Korinna, who is owned already.
    for (const char* id : {"TAMIRE_STAR_1", "TAMIRE_STAR_1", "TAMIRE_STAR_2", "KORINNA_STAR_2"}) // Korinna is owned
        Change([id](service::Account& account) {
            RewardItem reward;
            reward.inventory = {{id, 1}};
            account.Give(reward);
        });
    ASSERT_EQ(letters().size(), before + 1);
    EXPECT_EQ(letters().back().m_id, "TAMIRE");
}

class InboxScreenTest : public GameTest {};

TEST_F(InboxScreenTest, AnOpenedLetterIsNewNoLonger) {
    GoHome();
    ASSERT_TRUE(Visit(eScreens::InboxScreen));
    const InboxSystem& inbox = InboxSystem::Instance();
    const engine::Object& items = *m_world.FindTagged("ScreenController")->Find("InboxScreen/List/Items");
    // The list is filled by an answer from the service, so the letter has to be waited for before
    // anything in it is read.
    ASSERT_TRUE(RunUntil([&] { return items.Find("WELCOME"); }));
    EXPECT_TRUE(items.Find("WELCOME/Unread")->IsActive());
    // Counted before the press, since opening the letter is what lowers the number.
    const int before = inbox.CountUnreadNews();
    Press("WELCOME");
    // Checked without running on: the sign has to go with the press itself.
    EXPECT_FALSE(items.Find("WELCOME/Unread")->IsActive());
    EXPECT_EQ(inbox.CountUnreadNews(), before - 1);
}

TEST_F(InboxScreenTest, ALetterSaysWhereItsWebAddressLeads) {
    GoHome();
    ChangeAccount([](service::Account& account) {
        // A copy of the welcome letter saves filling in every field. Its new id stores it as a
        // second letter beside the first.
        auto letter = account.Load<InboxNewsMessageData>("news", "WELCOME");
        letter.m_id = "ABROAD";
        letter.m_content.m_attrib.m_redirect = RedirectObject{"https://halvard.example/news?page=2", ""};
        account.Save("news", letter, letter.m_id);
    });
    ASSERT_TRUE(Visit(eScreens::InboxScreen));
    ASSERT_TRUE(
        RunUntil([this] { return m_world.FindTagged("ScreenController")->Find("InboxScreen/List/Items/ABROAD"); }));
    Press("ABROAD");
    Press("Letter/Go");
    // The toast names the host and the path, but leaves out the scheme and the query "page=2".
    EXPECT_EQ(ToastMessage::Instance->m_displayText->m_text, "If nothing opens: halvard.example/news");
}

TEST_F(InboxScreenTest, AGiftThatIsAnsweredLateArrivesWhereverThePlayerIs) {
    GoHome();
    const char* const superstars[] = {"TAMIRE_STAR_1", "QUORIN_V_STAR_1"};
    ChangeAccount([&](service::Account& account) {
        for (int i = 0; i < 2; ++i) {
            RewardItem reward;
            reward.inventory = {{superstars[i], 1}};
            // The kind and the number make up the gift's id: 0 and 1 become SEASON_END_0 and
            // SEASON_END_1, which are opened below.
            service::SendGift(account, "SEASON_END", i, reward);
        }
    });
    ASSERT_TRUE(Visit(eScreens::InboxRewardEarnedScreen));
    UIScreen& screen = *ScreenController::Instance->GetCurrentScreen();
    // Shows another gift on the same screen. The id is set while the screen is off, so that it is
    // in place when the screen comes on again.
    const auto open = [&screen](const char* gift) {
        screen.GetObject().SetActive(false);
        screen.m_customData_2 = std::string(gift);
        screen.GetObject().SetActive(true);
    };
    // Waits until the game itself knows the superstar as owned. The entry may be missing until
    // then, hence the check before it is read.
    const auto arrives = [this](const char* superstar) {
        return RunUntil(
            [superstar] {
                const auto star = CharacterManager::Instance().GetMySuperStar(superstar);
                return star && star->m_isOwned;
            },
            10);
    };
    open("SEASON_END_0");
    engine::Input::Get().Press("InboxRewardEarnedScreen/Continue"); // returns before the answer
    // The second gift takes over the screen while the claim of the first is still under way, so
    // that claim must not depend on what the screen shows now.
    open("SEASON_END_1");
    EXPECT_TRUE(arrives(superstars[0])) << "while the next one is open";
    EXPECT_TRUE(IsShown(eScreens::InboxRewardEarnedScreen));
    engine::Input::Get().Press("InboxRewardEarnedScreen/Continue");
    // Here the screen itself goes away before the answer, and the gift must arrive all the same.
    ScreenController::Instance->UnloadScreen(eScreens::InboxRewardEarnedScreen); // as a race does
    EXPECT_TRUE(arrives(superstars[1]));
}

TEST_F(InboxScreenTest, ASuperstarStandsBeforeTheCoinsOfItsParcel) {
    GoHome();
    ChangeAccount([](service::Account& account) {
        RewardItem reward;
        // The coins are named first on purpose: the order on the shelf must not follow the order
        // in which the parcel was filled.
        reward.currency = {{"COIN", 500}};
        reward.inventory = {{"TAMIRE_STAR_1", 1}};
        service::SendGift(account, "LEFT_BEHIND", 1, reward);
    });
    ASSERT_TRUE(Visit(eScreens::InboxScreen));
    Press("Tabs/Rewards");
    const engine::Object& screens = *m_world.FindTagged("ScreenController");
    ASSERT_TRUE(RunUntil([&] { return screens.Find("InboxScreen/List/Items/LEFT_BEHIND_1"); }));
    Press("LEFT_BEHIND_1");
    Press("Collect");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::InboxRewardEarnedScreen); }));
    const engine::Object& row = *screens.Find("InboxRewardEarnedScreen/Shelf/Rewards");
    // The first place shows a count of 1, which is the superstar. With the coins in front it would
    // read 500.
    EXPECT_EQ(row.GetChild(0).Find("Count")->Get<engine::Label>()->m_text, "1");
    Press("InboxRewardEarnedScreen/Continue");
    // Going on from a parcel with a new superstar leads to the screen that presents it.
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::SuperStarUnlockScreen); }));
}
