// What the service writes to a player.
#include "game/records/InboxData.h"
#include "tests/economy/ServiceTest.h"

using InboxTest = ServiceTest;

TEST_F(InboxTest, SuperstarsWriteOnceWhenTheyJoin) {
    const auto letters = [this] {
        return Ask<InboxApiData>("ListInboxMessages", {}, "", {{"msg_type", "0"}}).m_results;
    };
    const std::size_t before = letters().size();
    for (const char* id : {"TAMIRE_STAR_1", "TAMIRE_STAR_1", "TAMIRE_STAR_2", "KORINNA_STAR_2"}) // Korinna is there
        Change([id](service::Account& account) {
            RewardItem reward;
            reward.inventory = {{id, 1}};
            account.Give(reward);
        });
    ASSERT_EQ(letters().size(), before + 1);
    EXPECT_EQ(letters().back().m_id, "TAMIRE");
}
