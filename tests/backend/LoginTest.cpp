// Logins to the real service: players are recognised, and their data survive.
#include "BackendTest.h"

#include "engine/platform/Device.h"
#include "game/backend/ozyx/GameData.h"
#include "game/backend/ozyx/NetworkVerifier.h"
#include "game/backend/ozyx/PublicEventRequest.h"
#include "game/backend/ozyx/PushNotificationRegistrationRequest.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/backend/ozyx/ServerTimeSyncRequest.h"
#include "game/backend/ozyx/StorageRequests.h"
#include "game/backend/ozyx/UserProfileRequest.h"
#include "game/records/PublicId.h"
#include "service/Clock.h"
#include "service/League.h"

#include <csignal>
#include <filesystem>
#include <sys/wait.h>
#include <unistd.h>

using namespace OzyX;

namespace {

class LoginTest : public BackendTest {
protected:
    // The body is put together as plain text, so the key must need no escaping. For "kept" and 5
    // it is {"kept":{"value":5}}.
    Response SavePreference(const std::string& key, int value) {
        EventRequest request;
        request.SetEventKey("SaveServerSidePlayerPref")
            .SetEventQueryParams({{"version", "latest"}})
            .SetEventBodyJSON("{\"" + key + "\":{\"value\":" + std::to_string(value) + "}}");
        return Send(request);
    }
    // Many tests use this as a probe: its status code tells whether the server accepts the current
    // user and token.
    Response ReadPreferences() {
        EventRequest request;
        return Send(request.SetEventKey("ReadServerSidePlayerPref"));
    }
};

TEST_F(LoginTest, FirstStartRegistersTheNextOnesLogIn) {
    EXPECT_EQ(Login().code, 200);
    const std::string user = UserData::UserId(), token = UserData::AuthKey();
    EXPECT_FALSE(user.empty());
    EXPECT_EQ(SavePreference("kept", 5).status.code, 200);

    // Only the token is dropped; the user id stays. As the service is restarted too, the account
    // has to come from its database.
    UserData::ResetAuthKey(); // as at the start of a run
    StopService();
    StartService();
    EXPECT_EQ(Login().code, 200);
    EXPECT_EQ(UserData::UserId(), user);
    EXPECT_NE(UserData::AuthKey(), token);
    EXPECT_NE(ReadPreferences().JsonData.find("\"kept\""), std::string::npos);

    UserData::Reset(); // the device is known all the same
    EXPECT_EQ(Login().code, 200);
    EXPECT_EQ(UserData::UserId(), user);
}

TEST_F(LoginTest, TheGameServesItsFilesAlsoWhenItsFolderIsNamedFromWhereItStarts) {
    StopService();
    const auto start = std::filesystem::current_path(),
               game = std::filesystem::path(engine::GameFolder()).parent_path();
    // With the parent as current folder, the last part of the path is enough to name the game's
    // folder. For /a/game/ the variable becomes "game", which is valid only from /a.
    std::filesystem::current_path(game.parent_path());
    setenv("GRINDLAP_FOLDER", game.filename().c_str(), 1);
    StartService();
    engine::HttpReply file;
    engine::Http::Get().Send({.address = OzyXSetting::Instance().productionHost + "/content/characters.json"},
                             [&](const engine::HttpReply& reply) { file = reply; });
    // The callback writes to a local variable, so the request has to end before the test goes on.
    engine::Http::Get().WaitForAll(60);
    EXPECT_EQ(file.status, 200);
    // The variable and the current folder belong to the whole process. The check above is an
    // EXPECT, so both are put back even if it fails.
    unsetenv("GRINDLAP_FOLDER");
    std::filesystem::current_path(start);
}

// He played on another server last, and the machine's users have shared an id until now.
TEST_F(LoginTest, AFurtherUserOfTheMachineFindsHisOldSavedGame) {
    Login();
    const std::string user = UserData::UserId();
    StopService();
    engine::Device device = engine::GetDevice();
    // Both the device id and the stored user id now differ from those of the first login, yet the
    // second login has to end at the same account.
    device.id = engine::MakeDeviceId("this machine", 1001);
    engine::SetDevice(device);
    UserData::SetUserId("another server's");
    StartService();
    EXPECT_EQ(Login().code, 200);
    EXPECT_EQ(UserData::UserId(), user);
}

TEST_F(LoginTest, TwoMachinesPlayOneAccountSideBySide) {
    std::string tokens[2];
    for (std::string& token : tokens) {
        Login();
        token = UserData::AuthKey();
    }
    for (const std::string& token : tokens) {
        UserData::SetAuthKey(token);
        EXPECT_EQ(ReadPreferences().status.code, 200);
        // The status alone would not do: a refused token makes the client log in again and still
        // end with 200. Only an unchanged token shows that the second login left the first one
        // valid.
        EXPECT_EQ(UserData::AuthKey(), token) << "it had to log in again";
    }
}

TEST_F(LoginTest, AWipedServerGetsANewGuest) {
    Login();
    const std::string user = UserData::UserId();
    StopService();
    // SQLite keeps recent writes in the -wal file and its index in -shm, so they have to go with
    // the database, and only after the service has stopped. Removing a file that does not exist is
    // no error.
    for (const char* ending : {"", "-wal", "-shm"}) std::filesystem::remove(m_folder + "service.db" + ending);
    StartService();
    // The stored user no longer exists, so the client cannot renew the token unnoticed as it does
    // for a known user. An explicit login is needed.
    EXPECT_EQ(ReadPreferences().status.code, ResopnseCode::ERR_INVALID_TOKEN);
    EXPECT_EQ(Login().code, 200);
    EXPECT_NE(UserData::UserId(), user);
    EXPECT_EQ(ReadPreferences().status.code, 200);
}

TEST_F(LoginTest, TheServiceMayGoAwayAndComeBack) {
    Login();
    StopService();
    // The first request after the stop fails as a request. Once the verifier has noticed the loss,
    // the code is NO_INTERNET instead.
    EXPECT_TRUE(ReadPreferences().HasError);
    EXPECT_TRUE(RunUntil([] { return !NetworkVerifier::IsInternetAvailable(); }));
    EXPECT_EQ(ReadPreferences().status.code, ResopnseCode::NO_INTERNET);
    StartService();
    // The test sends nothing here: the verifier has to find the service again by itself while
    // frames run.
    EXPECT_TRUE(RunUntil([] { return NetworkVerifier::IsInternetAvailable(); }));
    EXPECT_EQ(ReadPreferences().status.code, 200);
}

TEST_F(LoginTest, NoCallbackIsLost) {
    Login();
    EventRequest request;
    request.SetEventKey("ReadServerSidePlayerPref");
    for (int i = 0; i < 1000; ++i) ASSERT_EQ(Send(request).status.code, 200) << i;
    int good = 0;
    // Fifty calls overlap on one request object, so a call must not disturb the callback of
    // another. Above, each call waited for the one before.
    for (int i = 0; i < 50; ++i) request.Execute([&](const Response& reply) { good += reply.status.code == 200; }, 0);
    EXPECT_TRUE(RunUntil([&] { return good == 50; })) << good;
}

// Kills the service, in its own process, while it writes: all that it had confirmed must still be there.
TEST_F(LoginTest, AKilledServiceLosesNothingItAnswered) {
    StopService();
    OzyXSetting& setting = OzyXSetting::Instance();
    // The options are built before the fork, so the child opens the same database that
    // StartService uses later.
    const service::Options options{.appId = setting.appIdProduction,
                                   .secretKey = setting.secretKeyProduction,
                                   .database = m_folder + "service.db",
                                   .content = m_folder};
    int pipes[2];
    ASSERT_EQ(pipe(pipes), 0);
    const pid_t process = fork();
    // The child must never return into the test framework, or the remaining tests would run twice.
    // It therefore sleeps until it is killed, and leaves by _exit on an error, which skips the
    // exit handlers it shares with the parent.
    if (process == 0) {
        const service::Service running(options);
        const std::string& address = running.GetAddress();
        if (write(pipes[1], address.data(), address.size()) < 0) _exit(1);
        while (true) pause();
    }
    std::string address(100, '\0');
    // The read blocks until the child's service has started and written its address. The string is
    // then cut to the bytes received; a failed read gives -1, which becomes an empty address.
    address.resize(static_cast<std::size_t>(std::max<ssize_t>(0, read(pipes[0], address.data(), address.size()))));
    setting.productionHost = address;
    Login();

    int answered = 0, replies = 0;
    constexpr int all = 200;
    for (int i = 0; i < all; ++i) {
        EventRequest request;
        request.SetEventKey("SaveServerSidePlayerPref")
            .SetEventBodyJSON("{\"key" + std::to_string(i) + "\":{\"value\":1}}");
        request.Execute([&](const Response& reply) { ++replies, answered += reply.status.code == 200; }, 0);
    }
    // Waiting for more than 20 answers, with 200 requests sent, makes the kill fall amid the
    // writing.
    EXPECT_TRUE(RunUntil([&] { return answered > 20; }));
    // SIGKILL cannot be caught, so the service gets no chance to finish its writes. Waiting for
    // the process makes sure it is gone before another service opens the database.
    kill(process, SIGKILL);
    waitpid(process, nullptr, 0);
    // Requests cut off by the kill must call back as well. The callbacks count in local variables,
    // so none may be left open.
    EXPECT_TRUE(RunUntil([&] { return replies == all; }));
    // If all had been answered, the kill would have come too late and the test would show nothing.
    EXPECT_LT(answered, all);

    StartService();
    UserData::ResetAuthKey();
    Login();
    const std::string kept = ReadPreferences().JsonData;
    int found = 0;
    // Saved keys are named key0, key1 and so on, so each entry contains "key":"key once. The
    // search goes on one character after the last hit, or it would find the same one for ever.
    for (auto at = kept.find("\"key\":\"key"); at != kept.npos; at = kept.find("\"key\":\"key", at + 1)) ++found;
    // More may be found than were answered, since the service can die between storing a value and
    // replying. With 25 answers, 26 entries are fine but 24 are not.
    EXPECT_GE(found, answered);
    close(pipes[0]);
    close(pipes[1]);
}

TEST_F(LoginTest, StoredValuesFollowTheAccount) {
    Login();
    int code = 0;
    std::string text;
    const auto take = [&](const Response& reply) { code = reply.status.code, text = reply.JsonData; };
    // An empty key is refused before the call returns, which is why no wait stands before the
    // check.
    SaveDataRequest("", 1).Save(take);
    EXPECT_EQ(code, ResopnseCode::BAD_REQUEST);
    LoadDataRequest("garage").Load(take);
    EXPECT_EQ(code, ResopnseCode::NO_DATA_FOUND);
    SaveDataRequest("garage", std::vector{1, 2}).Save(take);
    EXPECT_TRUE(RunUntil([&] { return code == 200; }));
    // This reads the copy on the device, so the text is there at once and is exactly what was
    // saved.
    LoadDataRequest("garage").Load(take);
    EXPECT_EQ(text, "[1,2]");
    engine::Preferences::Get().Delete("garage"); // another device
    // The code still holds the result of the last load, so without this the wait below would end
    // before the server's answer.
    code = 0;
    LoadDataRequest("garage").LoadAsync(take);
    EXPECT_TRUE(RunUntil([&] { return code != 0; }));
    // The server's reply has more around the value than the device's copy, so it is searched and
    // not compared.
    EXPECT_NE(text.find("[1,2]"), text.npos);
    EXPECT_TRUE(engine::Preferences::Get().Has("garage"));
}

TEST_F(LoginTest, AResetDeviceStartsAnew) {
    Login();
    const std::string user = UserData::UserId();
    const auto ask = [this](const char* event, const char* body) {
        EventRequest request;
        return Send(request.SetEventKey(event).SetEventBodyJSON(body)).status.code;
    };
    EXPECT_EQ(ask("UpdateProfile", R"({"username":"Ann"})"), 200);
    // This makes the difference to a plain reset, after which the login finds the old account by
    // its device. Here the next login gets a new user, and the name Ann is free again.
    EXPECT_EQ(ask("UpdateUser", R"({"device":"today"})"), 200);
    UserData::Reset();
    EXPECT_EQ(Login().code, 200);
    EXPECT_NE(UserData::UserId(), user);
    EXPECT_EQ(ask("UpdateProfile", R"({"username":"Ann"})"), 200) << "nobody else has this name";

    // Other players see a public id, which is useless for a login.
    const auto profileOf = [this](const std::string& id) {
        std::optional<Response> answer;
        UserProfileRequest().SetOtherPlayerId(id).Execute([&](const Response& reply) { answer = reply; });
        EXPECT_TRUE(RunUntil([&] { return answer.has_value(); }));
        return *answer;
    };
    // The real id is answered as if there were no such player; the public id made from it finds
    // the profile, whose text must not contain the real one.
    EXPECT_EQ(profileOf(user).status.code, ResopnseCode::ERR_NO_PROFILE);
    const Response shown = profileOf(PublicId(user));
    EXPECT_EQ(shown.status.code, 200);
    EXPECT_EQ(shown.JsonData.find(user), std::string::npos);
}

TEST_F(LoginTest, PushMessagesFindTheDevice) {
    Login();
    int code = 0;
    // Without a token the callback runs inside the call with BAD_REQUEST; with one, the answer
    // takes a round trip.
    PushNotificationRegistrationRequest().Execute([&](const Response& reply) { code = reply.status.code; });
    EXPECT_EQ(code, ResopnseCode::BAD_REQUEST);
    PushNotificationRegistrationRequest().SetToken("t").Execute(
        [&](const Response& reply) { code = reply.status.code; });
    EXPECT_TRUE(RunUntil([&] { return code == 200; })) << code;
}

TEST_F(LoginTest, StrangersAreRefused) {
    Login();
    UserData::SetAuthKey("of another login");
    EXPECT_EQ(ReadPreferences().status.code, 200) << "it logs in again";
    const std::string user = UserData::UserId(), token = UserData::AuthKey();
    // Pasted into an SQL condition as text, this would hold for every row. Taken as a value it
    // matches no user, so the client cannot log in again as it did above.
    UserData::SetUserId("0' OR '1'='1");
    UserData::SetAuthKey("0' OR '1'='1");
    EXPECT_EQ(ReadPreferences().status.code, ResopnseCode::ERR_INVALID_TOKEN);
    // The valid user and token come back first, so that the wrong secret is the only reason for
    // the next refusal.
    UserData::SetUserId(user);
    UserData::SetAuthKey(token);
    std::string& secret = OzyXSetting::Instance().secretKeyProduction;
    const std::string right = std::exchange(secret, "wrong");
    EXPECT_EQ(ReadPreferences().status.code, ResopnseCode::ERR_INVALID_TOKEN);
    // The setting is shared by the whole process, and later requests need the right secret.
    secret = right;
    EventRequest unknown;
    unknown.SetEventKey("ArgTest").SetEventAttributes({"../x"});
    EXPECT_EQ(Send(unknown).status.code, ResopnseCode::ERR_INVALID_OPERATION_1);
}

TEST_F(LoginTest, TheClockComesFromTheServer) {
    EXPECT_LT(std::abs((engine::DateTime::UtcNow() - GameData::ServerNow()).TotalSeconds()), 60) << "until it tells";
    // The service runs in this process, so replacing its clock function moves the server three
    // hours ahead while the device's clock stays. The difference must be 10800 seconds, give or
    // take 60.
    service::ReadMachineClock = [] { return engine::DateTime::UtcNow() + engine::TimeSpan::FromSeconds(3 * 3600); };
    Login();
    EXPECT_NEAR((GameData::ServerNow() - engine::DateTime::UtcNow()).TotalSeconds(), 3 * 3600, 60);
    service::ReadMachineClock = &engine::DateTime::UtcNow;
    service::SetClock({});
    std::optional<Response> answer;
    // The request is a component here, so it needs an object in the world to live on.
    auto& request = m_world.NewObject("clock").Add<ServerTimeSyncRequest>();
    request.Execute([&](const Response& reply) { answer = reply; });
    ASSERT_TRUE(RunUntil([&] { return answer.has_value(); }));
    // The second sync has to replace the three hours learned at the login, not add to them.
    EXPECT_LT(std::abs((engine::DateTime::UtcNow() - GameData::ServerNow()).TotalSeconds()), 60);
}

} // namespace
