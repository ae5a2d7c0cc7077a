// A connected account of the social network brings a player's progress back, and nothing else does.
#include "game/partners/social/SocialAccount.h"
#include "engine/platform/Device.h"
#include "engine/platform/SocialNetwork.h"
#include "engine/platform/SocialToken.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Preferences.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/ozyx/FacebookConnectRequest.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/partners/social/FBHandler.h"
#include "game/shell/popups/PopupManager.h"
#include "service/Clock.h"
#include "service/Database.h"
#include "tests/shell/GameTest.h"

using namespace engine;
using namespace OzyX;

namespace {

class SocialAccountTest : public GameTest {
protected:
    // The device is global, and InstallAnew changes it, so the next test must get the first one
    // back.
    ~SocialAccountTest() override { SetDevice(m_device); }

    // Signs with the network's own key, as a real login would. Negative seconds give a token that
    // is well signed but already out of date: -60 ended a minute ago.
    static std::string TokenOf(const std::string& person, double seconds = 60) {
        return SignSocialToken({person, DateTime::UtcNow() + TimeSpan::FromSeconds(seconds)}, SocialNetwork::GetKey());
    }
    // Turns the request's callback into a plain return value by running the game until the answer
    // is there. Without an answer the test fails here and goes on with an empty response, since
    // value_or does not throw.
    Response Connect(const std::string& token, bool shouldLink) {
        std::optional<Response> answer;
        FacebookConnectRequest()
            .SetAccessToken(token)
            .ShouldLinkAccount(shouldLink)
            .Execute([&](const Response& reply) { answer = reply; });
        EXPECT_TRUE(RunUntil([&] { return answer.has_value(); }));
        return answer.value_or(Response{});
    }
    // Returns the new guest's id.
    std::string InstallAnew() {
        // A new installation needs both a new device id and empty preferences. Both must be in
        // place before the login, which would otherwise find traces of the former player.
        Device other = m_device;
        other.id = RandomKey(8);
        SetDevice(other);
        Preferences::Get().DeleteAll();
        UserData::Reset();
        EXPECT_EQ(Login().code, ResopnseCode::SUCCESS);
        return UserData::UserId();
    }

    // The event is sent while the player is still logged in, for Reset forgets who he is. The next
    // Login then makes somebody new.
    void GiveUp() {
        EventRequest request;
        ASSERT_EQ(Send(request.SetEventKey("UpdateUser").SetEventBodyJSON(R"({"device":"today"})")).status.code, 200);
        UserData::Reset();
    }
    // Takes up a known player by his id alone. The profile is fetched after the login so that the
    // tests can ask IsConnected about what the server knows now.
    void GoOnAs(const std::string& user) { // on his machine
        UserData::SetUserId(user);
        ASSERT_EQ(Login().code, ResopnseCode::SUCCESS);
        EventRequest request;
        ASSERT_EQ(Send(request.SetEventKey("PlayerProfile")).status.code, ResopnseCode::SUCCESS);
    }

    // Read when the fixture is made, before a test can change the device.
    const Device m_device = GetDevice();
};

TEST_F(SocialAccountTest, OnlyTheNetworksOwnTokensOpenAnAccount) {
    Login();
    // The account must already belong to a player, so that a wrongly accepted token would have
    // something to open.
    ASSERT_EQ(Connect(TokenOf("ada"), true).status.code, ResopnseCode::SUCCESS);
    const std::string guest = InstallAnew(), good = TokenOf("ada");
    // The cases cut tokens at the dot. One lacks everything from the dot on, another joins the
    // front of eve's token to the rest of ada's, so each half is genuine but they do not belong
    // together.
    const auto dot = good.find('.');
    const struct {
        std::string token;
        int code;
    } cases[] = {
        {"", ResopnseCode::BAD_REQUEST},
        {"ada", ResopnseCode::ERR_INVALID_FB_CREDENTIALS},
        {good.substr(0, dot), ResopnseCode::ERR_INVALID_FB_CREDENTIALS},
        {TokenOf("eve").substr(0, TokenOf("eve").find('.')) + good.substr(dot),
         ResopnseCode::ERR_INVALID_FB_CREDENTIALS},
        {SignSocialToken({"ada", DateTime::UtcNow() + TimeSpan::FromSeconds(60)}, ""),
         ResopnseCode::ERR_INVALID_FB_CREDENTIALS},
        {TokenOf("ada", -60), ResopnseCode::ERR_ACCESS_TOKEN_EXPIRED},
    };
    // A bad token is refused whether the caller wants to link or to switch, and the guest stays
    // who he was both times.
    for (const auto& each : cases)
        for (const bool shouldLink : {true, false}) {
            EXPECT_EQ(Connect(each.token, shouldLink).status.code, each.code) << each.token;
            EXPECT_EQ(UserData::UserId(), guest);
        }
}

// The service's own time stays a year ahead then.
TEST_F(SocialAccountTest, AnAccountIsConnectedAfterAWrongDateWasPutRight) {
    // The service reads the machine's clock through this function. Only the first login sees the
    // wrong date; the clock is put right before the network issues its token.
    service::ReadMachineClock = [] { return DateTime::UtcNow() + TimeSpan::FromDays(365); };
    Login();
    service::ReadMachineClock = &DateTime::UtcNow;
    // The outcome is ignored here, as the next line waits for the state itself.
    SocialNetwork::Get().LogIn({}, [](const SocialNetwork::Outcome&) {});
    ASSERT_TRUE(RunUntil([] { return SocialNetwork::Get().IsLoggedIn(); }));
    EXPECT_EQ(Connect(SocialNetwork::Get().GetToken(), true).status.code, ResopnseCode::SUCCESS);
}

TEST_F(SocialAccountTest, AGuestIsNeverSwappedUnasked) {
    Login();
    const std::string first = UserData::UserId();
    // Nobody has this account yet, so linking ties it to the current player and his id stays.
    ASSERT_EQ(Connect(TokenOf("ada"), true).status.code, ResopnseCode::SUCCESS);
    EXPECT_EQ(UserData::UserId(), first);
    const std::string guest = InstallAnew();
    // The account belongs to the first player now. Asking to link is refused, and only the call
    // with false further down, which asks to switch, changes the id.
    const Response refusal = Connect(TokenOf("ada"), true);
    EXPECT_EQ(refusal.status.code, ResopnseCode::ERR_USER_EXISTS);
    EXPECT_EQ(refusal.JsonData.find(first), std::string::npos) << "who knows the id can log in with it";
    EXPECT_EQ(UserData::UserId(), guest);
    EXPECT_EQ(Connect(TokenOf("ada"), false).status.code, ResopnseCode::SUCCESS);
    EXPECT_EQ(UserData::UserId(), first);
}

TEST_F(SocialAccountTest, WhoeverStartsAnewConnectsTheNewPlayer) {
    Login();
    const std::string first = UserData::UserId();
    ASSERT_EQ(Connect(TokenOf("ada"), true).status.code, ResopnseCode::SUCCESS);
    // Giving up sets the account free: the second player can link it, where a mere new
    // installation would be refused with ERR_USER_EXISTS.
    GiveUp();
    ASSERT_EQ(Login().code, ResopnseCode::SUCCESS);
    const std::string second = UserData::UserId();
    ASSERT_NE(second, first);
    EXPECT_EQ(Connect(TokenOf("ada"), true).status.code, ResopnseCode::SUCCESS);
    EXPECT_EQ(UserData::UserId(), second);

    // The account has moved to the second player, so the first one finds himself without it at his
    // next login.
    GoOnAs(first);
    EXPECT_FALSE(UserData::IsConnected()) << "another machine that had the first player learns of it";
}

TEST_F(SocialAccountTest, ANewStartLeavesThePlayerToTheOtherMachine) {
    Login();
    const std::string first = UserData::UserId();
    ASSERT_EQ(Connect(TokenOf("ada"), true).status.code, ResopnseCode::SUCCESS);
    // Unlike the test before, nobody links the account between giving up and the first player's
    // return, so he still has it and a later guest is refused.
    GiveUp();
    GoOnAs(first);
    EXPECT_TRUE(UserData::IsConnected());
    InstallAnew();
    EXPECT_EQ(Connect(TokenOf("ada"), true).status.code, ResopnseCode::ERR_USER_EXISTS);
}

TEST_F(SocialAccountTest, ASecondInstallationGetsThePlayerBack) {
    GoHome();
    const std::string first = UserData::UserId(), name = BackendDataManager::instance->playerProfileData.data.username;
    Press("Settings");
    Press("Connect");
    ASSERT_TRUE(RunUntil([] { return SocialAccount::IsConnected(); }));
    // The friends arrive after the connection, so they are waited for separately.
    EXPECT_TRUE(RunUntil([] { return FBHandler::Instance().fbWrapper->userFriendsList.size() == 3; }));

    const std::string guest = InstallAnew();
    ASSERT_NE(guest, first);
    SocialAccount::Instance().Connect();
    const auto isAsked = [] {
        return PopupManager::Instance->GetCurrentPopup()->m_popupName == ePopupName::GenericPopup;
    };
    // The connection is under way while another screen is open. Three seconds there must pass
    // without the question, which then comes up at home.
    ASSERT_TRUE(Visit(eScreens::InventoryScreen));
    Run(3);
    EXPECT_FALSE(isAsked()) << "only at home, never in a race";
    ASSERT_TRUE(Visit(eScreens::HomeScreen));
    ASSERT_TRUE(RunUntil(isAsked));
    // The question names the player who would come back, so that the choice is clear.
    EXPECT_NE(PopupManager::Instance->GetCurrentPopup()->_TextBody->m_text.find(name), std::string::npos);
    // The first button keeps the guest and forgets the token; the second one, after connecting
    // again, switches to the first player.
    Press("Button1");
    EXPECT_EQ(UserData::UserId(), guest) << "the player stays";
    EXPECT_EQ(FBHandler::_UserToken(), "") << "it would open the account";
    SocialAccount::Instance().Connect();
    ASSERT_TRUE(RunUntil(isAsked));
    Press("Button2");
    ASSERT_TRUE(RunUntil([&] { return UserData::UserId() == first; }));
    // Logging in again shows that the switch was stored and does not last only until the game is
    // closed.
    EXPECT_EQ(Login().code, ResopnseCode::SUCCESS); // the next start
    EXPECT_TRUE(SocialAccount::IsConnected());

    // Forgetting the player after the switch must bring neither the guest nor the connection back.
    UserData::Reset();
    EXPECT_EQ(Login().code, ResopnseCode::SUCCESS);
    EXPECT_NE(UserData::UserId(), guest) << "given up for good";
    EXPECT_FALSE(SocialAccount::IsConnected()) << "somebody new, who could not connect any more";
}

TEST_F(SocialAccountTest, TheSettingsNoticeThatAnotherPlayerWasConnected) {
    GoHome();
    Press("Settings");
    Press("Connect");
    ASSERT_TRUE(RunUntil([] { return SocialAccount::IsConnected(); }));
    PopupManager::Instance->HideAll();
    // Opens the service's own file beside the running game and gives the account to another
    // player, as if a second machine had done it. The game is not told.
    service::Database database(m_folder + "service.db");
    database.AddUser("other", "another machine");
    database.SetPerson("other", FBHandler::_UserId());
    // Opening the settings again is what makes the game ask the server and notice the change.
    Press("Settings");
    ASSERT_TRUE(RunUntil([] { return !SocialAccount::IsConnected(); }));
    Press("Connect");
    EXPECT_TRUE(RunUntil([] {
        return PopupManager::Instance->GetCurrentPopup()->m_popupName == ePopupName::GenericPopup;
    })) << "which of the two players to keep";
}

// After many logins elsewhere the server has forgotten this one.
TEST_F(SocialAccountTest, WhoeverPlaysElsewhereConnectsAllTheSame) {
    GoHome();
    // The key no longer fits the one the server knows, so connecting has to get over a refused
    // login by itself.
    UserData::SetAuthKey("of yesterday");
    SocialAccount::Instance().Connect();
    EXPECT_TRUE(RunUntil([] { return SocialAccount::IsConnected(); }));
}

} // namespace
