// The messages that the service sends to a player.
#include "game/economy/inbox/InboxSystem.h"
#include "tests/economy/ServiceTest.h"
#include "tests/shell/GameTest.h"

using InboxTest = ServiceTest;

TEST_F(InboxTest, SuperstarsWriteOnceWhenTheyJoin) {
    const auto letters = [this] {
        return Ask<InboxApiData>("ListInboxMessages", {}, "", {{"msg_type", "0"}}).m_results;
    };
    const std::size_t before = letters().size();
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
    ASSERT_TRUE(RunUntil([&] { return items.Find("WELCOME"); }));
    EXPECT_TRUE(items.Find("WELCOME/Unread")->IsActive());
    const int before = inbox.CountUnreadNews();
    Press("WELCOME");
    EXPECT_FALSE(items.Find("WELCOME/Unread")->IsActive());
    EXPECT_EQ(inbox.CountUnreadNews(), before - 1);
}
