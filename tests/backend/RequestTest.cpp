// The client library against a server whose answers the test sets.
#include "BackendTest.h"

#include "engine/core/Log.h"
#include "game/backend/ozyx/DeviceAuthenticationRequest.h"
#include "game/backend/ozyx/FileRequest.h"
#include "game/backend/ozyx/IAPValidationRequest.h"
#include "game/backend/ozyx/JsonHelper.h"
#include "game/backend/ozyx/NetworkCheckManager.h"
#include "game/backend/ozyx/NetworkVerifier.h"
#include "game/backend/ozyx/OzyLog.h"
#include "game/backend/ozyx/OzySecurity.h"
#include "game/backend/ozyx/PublicEventRequest.h"
#include "game/backend/ozyx/RequestHandler.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/shell/PlayerPrefsPlus.h"

#include <httplib.h>

using namespace OzyX;

namespace {

// Runs the client library against a local HTTP server that notes requests in m_seen and replies
// with m_httpStatus and what m_answer makes of the path. The fixture stops the usual service,
// directs productionHost to its own port and sets a user id and key, so that events count as
// authorized. A test sets the answer, sends, and runs the game until the callback has come. The
// handlers run on the server's threads, so a request should be finished before a test changes what
// they read. The text tests further down need no server.
class RequestTest : public BackendTest {
protected:
    RequestTest() {
        StopService();
        const auto answer = [this](const httplib::Request& request, httplib::Response& reply) {
            m_seen.push_back(request.method + " " + request.target + " " + request.body);
            reply.status = m_httpStatus;
            reply.set_content(m_answer(request.path), "text/plain");
        };
        m_server.Get(".*", answer).Post(".*", answer).Put(".*", answer);
        // One request for each connection, so that no idle connection keeps a server thread
        // waiting when the server is stopped.
        m_server.set_keep_alive_max_count(1);
        // Binding comes before the thread starts, so the free port that was found is known here
        // and can go into the address.
        m_setting.productionHost = "http://127.0.0.1:" + std::to_string(m_server.bind_to_any_port("127.0.0.1"));
        // The loop below holds the test back until the server runs, so that nothing is sent to it,
        // and it is not stopped, too early.
        m_thread = std::thread([this] { m_server.listen_after_bind(); });
        while (!m_server.is_running()) std::this_thread::yield();
        UserData::SetUserId("u");
        UserData::SetAuthKey("t");
        RunUntil([] { return NetworkVerifier::IsInternetAvailable(); });
    }
    // stop() makes the listening thread return, so it has to come before join(). The settings and
    // the log output outlive a test and are set back here; a log function may also hold references
    // to a test's local variables.
    ~RequestTest() override {
        m_server.stop();
        m_thread.join();
        m_setting.TimeOut = 10;
        engine::SetLogOutput({});
    }
    Response SendEvent(const std::string& key, std::vector<std::string> attributes = {}) {
        EventRequest request;
        return Send(request.SetEventKey(key).SetEventAttributes(std::move(attributes)));
    }

    OzyXSetting& m_setting = OzyXSetting::Instance();
    httplib::Server m_server;
    std::thread m_thread;
    std::function<std::string(const std::string& path)> m_answer = [](const std::string&) {
        return R"({"status":{"code":200}})";
    };
    int m_httpStatus = 200;
    std::vector<std::string> m_seen;
};

TEST_F(RequestTest, EveryReplyEndsInAStatus) {
    // An event expects a status in the body, a plain file does not, so the same reply can end in
    // two different codes.
    struct Case {
        int httpStatus;
        std::string body;
        int ofEvent, ofFile;
    };
    // A status in the body wins over the HTTP status: 500 with 1000099 inside gives 1000099.
    // Without one the HTTP status stands, as with 404 and 503. An object without a status under
    // HTTP 200 is an error with -1 for an event, but a good file.
    for (const Case& each :
         {Case{200, R"({"status":{"code":200},"data":{}})", 200, 200},
          Case{500, R"({"status":{"code":1000099,"message":"down"}})", 1000099, 1000099}, Case{404, "<html>", 404, 404},
          Case{404, "", 404, 404}, Case{503, R"({"error":"busy"})", 503, 503}, Case{200, "[1]", 200, 200},
          Case{200, R"({"data":1})", -1, 200}, Case{200, R"({"status":{"code":0}})", 0, 0}}) {
        m_httpStatus = each.httpStatus;
        m_answer = [&](const std::string&) { return each.body; };
        const Response event = SendEvent("PlayerProfile");
        EXPECT_EQ(event.status.code, each.ofEvent) << each.body;
        EXPECT_EQ(event.HasError, each.ofEvent == -1) << each.body;
        EXPECT_EQ(event.JsonData, each.body);
        // No case expects 1, so any other value shows that the callback has come.
        int code = 1;
        PublicEventRequest()
            .SetURL(m_setting.productionHost + "/file")
            .Execute([&](const Response& reply) { code = reply.status.code; }, 0);
        EXPECT_TRUE(RunUntil([&] { return code != 1; }));
        EXPECT_EQ(code, each.ofFile) << each.body;
    }
    // The server takes 50 milliseconds while the client is allowed none, so the request has to run
    // out of time.
    m_answer = [](const std::string&) { return std::this_thread::sleep_for(std::chrono::milliseconds(50)), ""; };
    m_setting.TimeOut = 0;
    const Response late = SendEvent("PlayerProfile");
    EXPECT_EQ(late.status.code, ResopnseCode::TIME_OUT);
    EXPECT_EQ(late.Error, "Request TimeOut");
}

TEST_F(RequestTest, AttributesAndQueryCannotChangeThePath) {
    EventRequest request;
    // The slash in "../8" is escaped and so cannot open a new path segment, and "&" and "=" in a
    // value cannot start another parameter. A bool is written as True.
    request.SetEventKey("BuyMarketItem")
        .SetEventAttributes({"..", "../8", "a b/c?d"})
        .SetEventQueryParams({{"watched-ad", true}, {"use-gems", "x&y=1"}})
        .SetEventBodyJSON("{\"é\":1}");
    // Sending the same request twice must give the same line, so building the address may not
    // alter the request.
    for (int i = 0; i < 2; ++i) Send(request);
    const std::string wanted =
        "POST /v2/play/grindlap/market/../..%2F8/a%20b%2Fc%3Fd?watched-ad=True&use-gems=x%26y%3D1 {\"é\":1}";
    EXPECT_EQ(m_seen, std::vector<std::string>(2, wanted));
}

TEST_F(RequestTest, RefusesWhatCannotBeSent) {
    // Execute reports a refusal before it returns, so the helper looks at the text at once and
    // runs no frames.
    const auto check = [](EventRequest& request, const std::string& message) {
        std::string refusal;
        request.Execute(
            [&](const Response& reply) {
                EXPECT_EQ(reply.status.code, ResopnseCode::BAD_REQUEST);
                refusal = reply.Error;
            },
            0);
        EXPECT_TRUE(refusal.starts_with(message)) << refusal; // before Execute has returned
    };
    check(EventRequest().SetEventKey("Nonsense"), "No events defined. Please check eventkey value.");
    check(EventRequest().SetEventKey("StartRace"), "Not valid attributes");
    check(EventRequest().SetEventKey("MatchmakingAPI").SetEventAttributes({"one"}), "Please check attributes");
    // The key goes last, since the cases above are to be refused for their event key or attributes
    // and not for a missing login.
    UserData::ResetAuthKey();
    check(EventRequest().SetEventKey("PlayerProfile"), "Not Autherized User");
    EXPECT_TRUE(m_seen.empty());

    std::string fake;
    // A fake response needs no event key and is handed back as it is. It has no status, hence
    // HasError, although the code is 200.
    EventRequest().SetFakeResponse("{}").Execute(
        [&](const Response& reply) {
            fake = reply.JsonData;
            EXPECT_TRUE(reply.HasError && reply.status.code == 200);
        },
        0);
    EXPECT_EQ(fake, "{}");
    // A parameter given twice and a negative number of retries are mistakes of the caller and
    // throw instead of reaching the callback.
    EXPECT_THROW(EventRequest().SetEventQueryParams({{"a", 1}, {"a", 2}}), std::invalid_argument);
    EXPECT_THROW(EventRequest().Execute({}, -1), std::out_of_range);
}

TEST_F(RequestTest, RegistrationAndLoginDoNotGoRoundForEver) {
    // Registration and login both keep failing with codes of their own, so a client that answers
    // one failure by trying the other would never stop.
    m_answer = [](const std::string& path) {
        return path.ends_with("register") ? R"({"status":{"code":1100010,"extra_data":"old"}})"
                                          : R"({"status":{"code":1100001}})";
    };
    // Starts once without a user and once with one; either way three requests at most may go out.
    for (const std::string user : {"", "u"}) {
        m_seen.clear();
        UserData::SetUserId(user);
        EXPECT_NE(Login().code, 200);
        EXPECT_LE(m_seen.size(), 3u);
    }
}

TEST_F(RequestTest, AThrowingCallbackIsCalledAgain) {
    engine::SetLogOutput([](engine::LogLevel, const std::string&) {});
    m_world.m_onError = [](const std::string&) {};
    m_httpStatus = 404;
    m_answer = [](const std::string&) { return "gone"; };
    // The callback is called twice even without retries, and each retry adds a call: 2 for 0, 4
    // for 2. In the second case at least 6 seconds of world time must pass.
    for (const int retries : {0, 2}) {
        int calls = 0;
        const double start = m_world.m_time;
        EventRequest()
            .SetEventKey("PlayerProfile")
            .Execute(
                [&](const Response&) {
                    ++calls;
                    throw std::runtime_error("again");
                },
                retries);
        EXPECT_TRUE(RunUntil([&] { return calls == 2 + retries; })) << calls;
        EXPECT_GE(m_world.m_time - start, 3 * retries); // seconds between two tries
        EXPECT_FALSE(RunUntil([&] { return calls > 2 + retries; }, 0.05));
    }
    // One request for each round of the loop: the retries repeat the callback with the answer that
    // is already there.
    EXPECT_EQ(m_seen.size(), 2u); // never sent again
}

TEST_F(RequestTest, NothingSecretIsLogged) {
    std::string log;
    engine::SetLogOutput([&](engine::LogLevel, const std::string& text) { log += text; });
    m_setting.secretKeyProduction = "the-key";
    m_answer = [](const std::string&) {
        return R"({"status":{"code":200},"data":{"id":"the-user","token":"the-token"}})";
    };
    OzyLog::EnableDebug(true);
    // After Reset no user is known, so the two logins cover a new player and then a known one.
    UserData::Reset();
    Login();
    Login();
    m_answer = [](const std::string&) { return R"({"status":{"code":200},"data":"open"})"; };
    SendEvent("PlayerInventory");
    bool isPaid = false;
    IAPVerificationRequest()
        .SetReceipt(R"({"Payload":"{\"json\":\"[]\",\"signature\":\"the-receipt\"}"})")
        .Execute([&](const Response&) { isPaid = true; });
    EXPECT_TRUE(RunUntil([&] { return isPaid; }));
    OzyLog::EnableDebug(false);
    // The receipt did reach the server, so its absence from the log is not owed to its never
    // having been sent.
    EXPECT_NE(m_seen.back().find("the-receipt"), std::string::npos);
    // These texts prove that the log was written at all; an empty log would pass the search for
    // secrets.
    for (const char* shown : {"secret-key", "Authorization", "profile/login", "open", "user/purchase"})
        EXPECT_NE(log.find(shown), log.npos) << shown;
    for (const char* secret : {"the-key", "the-token", "the-user", "the-receipt"})
        EXPECT_EQ(log.find(secret), log.npos) << secret;
}

TEST_F(RequestTest, ThePingCheckerTellsChanges) {
    auto& checker = NetworkCheckManager::Instance();
    std::vector<eInternetStatus> states;
    std::vector<bool> flips;
    checker.OnInternetStateChange.Add(&checker, [&](eInternetStatus state) { states.push_back(state); });
    checker.OnNetworkStateChange.Add(&checker, [&](bool isOnline, eInternetStatus) { flips.push_back(isOnline); });
    checker.Initialize(m_setting.productionHost, 10, 0.1f);
    checker.StartNetworkCheck();
    EXPECT_TRUE(RunUntil([&] { return checker.CurrentStatus() == eInternetStatus::ONLINE; }));
    checker.Initialize("http://127.0.0.1:1", 10, 0.1f);
    EXPECT_TRUE(RunUntil([&] { return checker.CurrentStatus() == eInternetStatus::OFFLINE; }));
    EXPECT_EQ(states, (std::vector{eInternetStatus::ONLINE, eInternetStatus::OFFLINE}));
    // Going online for the first time counts as a new state but not as a flip, so the only flip is
    // the loss of the connection.
    EXPECT_EQ(flips, std::vector{false});
    // A paused game must not check: the address is good again, yet no third state may come until
    // the game has the focus.
    m_world.Pause(true);
    checker.Initialize(m_setting.productionHost, 10, 0.1f);
    EXPECT_FALSE(RunUntil([&] { return states.size() > 2; }, 0.1));
    m_world.Focus(true);
    EXPECT_TRUE(RunUntil([&] { return states.size() > 2; }));
}

struct Pair {
    int a = 0;
    FIELDS(a)
};

TEST(BackendTextTest, ListsAndCutObjects) {
    EXPECT_EQ(JsonHelper::ToJson(std::vector<int>{}), R"({"Items":[]})");
    // A list is wrapped in an object under Items, and FromJson unwraps it. Text without Items
    // gives no list at all.
    EXPECT_EQ(JsonHelper::FromJson<Pair>(JsonHelper::ToJson(std::vector{Pair{1}, Pair{2}}))->at(1).a, 2);
    EXPECT_FALSE(JsonHelper::FromJson<int>("{}"));

    // The name x stands here twice, once with a space before the colon. The single search takes
    // the first, the plural one both in their order, and the last check accepts an object that is
    // cut off.
    const std::string json = R"({"x" : {"y":{"z":1}}, "l":[ {"a":1}, {"a":{"b":2}} ], "x":{}, "y":5})";
    EXPECT_EQ(JsonHelper::GetJsonObject(json, "x"), R"({"y":{"z":1}})");
    EXPECT_EQ(JsonHelper::GetJsonObject(json, "none"), std::nullopt);
    EXPECT_EQ(JsonHelper::GetJsonObjects(json, "x"), (std::vector<std::string>{R"({"y":{"z":1}})", "{}"}));
    EXPECT_EQ(JsonHelper::GetJsonObjectArray(json, "l"), (std::vector<std::string>{R"({"a":1})", R"({"a":{"b":2}})"}));
    EXPECT_EQ(JsonHelper::GetJsonObject(R"({"x":{"open")", "x"), R"({"open")");
}

TEST(BackendTextTest, TextUnderAPassword) {
    const std::string secret = OzySecurity::Encrypt("é text", "password");
    // The same text gives another secret each time, so secrets cannot be compared with each other.
    // A wrong password or too short a secret gives an empty text.
    EXPECT_NE(secret, OzySecurity::Encrypt("é text", "password"));
    EXPECT_EQ(OzySecurity::Decrypt(secret, "password"), "é text");
    EXPECT_EQ(OzySecurity::Decrypt(secret, "other"), "");
    EXPECT_EQ(OzySecurity::Decrypt("short", "password"), "");
}

TEST(BackendTextTest, PlayerPreferences) {
    engine::Preferences::Get().Open(FreshFolder() + "preferences.json");
    PlayerPrefsPlus::SetBool("flag", true);
    // A flag is kept as the number 1, and another number such as 2 does not read as true.
    EXPECT_EQ(PlayerPrefsPlus::GetInt("flag", 0), 1);
    PlayerPrefsPlus::SetInt("flag", 2);
    EXPECT_FALSE(PlayerPrefsPlus::GetBool("flag"));
    PlayerPrefsPlus::SetObject("record", Pair{7});
    EXPECT_EQ(PlayerPrefsPlus::GetObject<Pair>("record")->a, 7);
    EXPECT_EQ(PlayerPrefsPlus::GetObject("none", Pair{3}).a, 3);
    EXPECT_FALSE(PlayerPrefsPlus::GetObject<Pair>("none"));
    PlayerPrefsPlus::SetString("K_FBUSER_TOKEN", "credential");
    EXPECT_EQ(PlayerPrefsPlus::GetString("K_FBUSER_TOKEN"), "credential");
    // The token can be read back but is not among the preferences, so a new preferences file does
    // not remove it and the test has to delete it.
    EXPECT_FALSE(engine::Preferences::Get().Has("K_FBUSER_TOKEN"));
    PlayerPrefsPlus::DeleteKey("K_FBUSER_TOKEN");
    engine::Preferences::Get().Open("");
}

} // namespace

TEST_F(RequestTest, FetchesAListedFileWhenItsVersionGrows) {
    // Gives the content on success and the error text otherwise, so both can be compared in one
    // line.
    const auto ask = [this](const std::string& name) {
        std::optional<Response> answer;
        FileRequest(name).Execute([&](const Response& response) { answer = response; });
        RunUntil([&] { return answer.has_value(); });
        return answer->status.code == ResopnseCode::SUCCESS ? answer->JsonData : answer->Error;
    };
    const auto list = [](const std::string& folder, int version) {
        GameData::Instance().SetVersionFileData(R"({"files":[{"fileNameWithExtention":"a.json","sunDirectory":")" +
                                                folder + R"(","version":)" + std::to_string(version) + "}]}");
    };
    m_setting.gameFilesRoot = m_setting.productionHost + "/files";
    // Echoing the path shows which address was built, and the line breaks show later that the
    // stored copy is put on one line.
    m_answer = [](const std::string& path) { return "{\"path\":\n\"" + path + "\"}\n"; };
    EXPECT_EQ(ask(""), "Please Check FileName");
    EXPECT_EQ(ask("a.json"), "No Master Version File Found");
    list("sub", 1);
    GameData::Instance().SetBalancingFileGroup("group");
    EXPECT_EQ(ask("b.json"), "No Such File Found");
    EXPECT_EQ(FileRequest::Execute("a.json").Error, "No File Found in Local");
    EXPECT_EQ(ask("a.json"), "{\"path\":\n\"/files/group/sub/a.json\"}\n");
    // The server now has other content, but the listed version is still 1, so the stored copy must
    // be used. Version 2 then fetches [2].
    m_answer = [](const std::string&) { return "[2]"; };
    EXPECT_EQ(ask("a.json"), R"({"path":"/files/group/sub/a.json"})") << "from this machine, on one line";
    list("sub", 2);
    EXPECT_EQ(ask("a.json"), "[2]");
    // A page in place of JSON must not replace the good copy, so the stored version stays 2
    // although 3 is listed.
    m_answer = [](const std::string&) { return "<html>"; };
    list("sub", 3);
    ask("a.json");
    EXPECT_EQ(FileRequest::Execute("a.json").file->version, 2) << "a page is no file";
    m_seen.clear();
    // A directory that leads out of the folder is refused before anything is sent, which the empty
    // m_seen confirms.
    list("../..", 4);
    EXPECT_EQ(ask("a.json"), "No Such File Found");
    EXPECT_TRUE(m_seen.empty());
    m_setting.gameFilesRoot.clear();
}
