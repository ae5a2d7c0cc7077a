// What the analytics server accepts and refuses, and the questions that its data answer.
#include "Reports.h"
#include "engine/core/DateTime.h"
#include "engine/network/Http.h"
#include "engine/text/Text.h"
#include "service/Service.h"
#include "tests/TestFolder.h"

#include <gtest/gtest.h>
#include <httplib.h>

using namespace engine;
using Fields = std::vector<std::pair<std::string, std::string>>;
using Texts = std::vector<std::string>;

namespace {

constexpr const char *Sessions = "/ozy/analyticsapi/1.0/sessionstart", *Events = "/ozy/analyticsapi/1.0/events";

class EndpointTest : public testing::Test {
protected:
    explicit EndpointTest(int most = 1000)
        : m_service({.analyticsKey = "key", .analytics = m_file, .mostAnalytics = most}),
          m_client(m_service.GetAddress()) {
        m_client.set_read_timeout(60); // on a busy machine
    }

    int Post(const std::string& body, const char* path = Events, const std::string& key = "key") {
        const auto reply = m_client.Post(path, {{"Authorization", key}}, body, "application/x-www-form-urlencoded");
        return reply ? reply->status : 0;
    }
    int Tell(const std::string& device, const std::string& run, const std::string& event, const Fields& values = {}) {
        Fields fields{{"event_name", event}, {"device_id", device}, {"session_id", run}};
        fields.insert(fields.end(), values.begin(), values.end());
        return Post(MakeForm(fields));
    }

    const std::string m_file = FreshFolder() + "analytics.db";
    service::Service m_service;
    httplib::Client m_client;
};

TEST_F(EndpointTest, TakesNothingThatIsNotInOrder) {
    const std::string good = "event_name=E&device_id=d&session_id=s&";
    const struct {
        const char* what;
        std::string body;
        int status;
        std::string key = "key";
    } cases[] = {
        {"another key", good, 403, "kex"},
        {"no key", good, 403, ""},
        {"no event", "device_id=d&session_id=s", 400},
        {"a value without end", good + "param1=" + std::string(3000, 'a'), 400},
        {"a form without end", good + std::string(1 << 17, '&'), 413},
        {"no form", "{\"event_name\":\"E\"}", 400},
    };
    EXPECT_EQ(Post(good), 200);
    for (const auto& each : cases) EXPECT_EQ(Post(each.body, Events, each.key), each.status) << each.what;
    std::size_t sent = 0; // a body without a length in its header
    m_client.Post(
        Events, {{"Authorization", "key"}},
        [&sent](std::size_t, httplib::DataSink& sink) {
            const std::string piece(1 << 16, 'a');
            sink.write(piece.data(), piece.size());
            if ((sent += piece.size()) > (1 << 24)) sink.done();
            return true;
        },
        "application/x-www-form-urlencoded");
    EXPECT_EQ(Ask(m_file, "SELECT COUNT(*) FROM events"), Texts{"1"});
}

TEST_F(EndpointTest, KeepsEveryValueAsTextAlone) {
    const std::string attack = "'); DROP TABLE events; --";
    EXPECT_EQ(Tell("d", "s", "E", {{"param1", attack}, {"param2", "\xC3\x28 \xC3\xA9"}, {"id", "7"}, {"x) --", "y"}}),
              200);
    EXPECT_EQ(Post("device_id=d&session_id=s&os=a+b%00c", Sessions), 200);
    EXPECT_EQ(Ask(m_file, "SELECT id, param1, param2, param3 FROM events"),
              Texts{"1|" + attack + "|\xEF\xBF\xBD( \xC3\xA9|"});
    EXPECT_EQ(Ask(m_file, "SELECT os FROM sessions"), Texts{"a b c"});
}

TEST_F(EndpointTest, BeginsAnewWhenItsFileIsDamaged) {
    WriteFile(m_file, "no database");
    EXPECT_EQ(Tell("d", "s", "E"), 200);
    EXPECT_EQ(ReadFile(m_file + ".broken"), "no database");
}

struct SmallEndpointTest : EndpointTest {
    SmallEndpointTest() : EndpointTest(3) {}
};

TEST_F(SmallEndpointTest, ForgetsTheOldest) {
    for (const char* name : {"A", "B", "C", "D", "E"}) Tell("d", "s", name);
    EXPECT_EQ(Ask(m_file, "SELECT event_name FROM events ORDER BY id"), (Texts{"C", "D", "E"}));
}

// Runs the queries of docs/analytics.md on events of a few players.
TEST_F(EndpointTest, TheQuestionsOfThePageHaveAnswers) {
    Tell("ann", "1", "Screen_Vistit", {{"param1", "HomeScreen"}});
    Tell("ann", "1", "Screen_Vistit", {{"param1", "StoreScreen"}});
    Tell("ann", "1", "Pay_Wall", {{"param1", "StoreScreen"}, {"param2", "GEMS|50"}});
    Tell("bob", "1", "Screen_Vistit", {{"param1", "HomeScreen"}});
    Tell("bob", "2", "Screen_Vistit", {{"param1", "HomeScreen"}}); // came back
    const auto race = [this](const std::string& name, const std::string& result) {
        Tell("bob", "2", "Race_Start", {{"param2", name}});
        if (!result.empty()) Tell("bob", "2", "Race_End", {{"param2", name}, {"param10", result}});
    };
    for (const char* result : {"Won|61.5", "User_Quit|12", "Lost|70", "User_Quit|3", "" /* the game was closed */})
        race("eRANKED|VAULT_RUN|ARENA", result);
    race("eRANKED|BRAWL|MINES", "Won|60");
    Tell("bob", "2", "Store_Purchase_Initiate", {{"param2", "DAILY_FREE_COINS|Coins|Daily"}, {"param10", "False"}});
    {
        SQLite::Database database(m_file, SQLite::OPEN_READWRITE, 5000);
        database.exec("UPDATE events SET received = datetime('now', '-2 days') WHERE session_id = '1'");
        database.exec("UPDATE events SET received = datetime('now', '-1 day') WHERE session_id = '2'");
    }
    Texts questions;
    const Texts parts = SplitText(Replace(ReadFile(GameFolder() + "docs/analytics.md"), "```", "\x01"), '\x01');
    for (const std::string& part : parts)
        if (part.starts_with("sql\n")) questions.push_back(part.substr(4));
    ASSERT_EQ(questions.size(), 5);

    EXPECT_EQ(Ask(m_file, questions[0]), Texts{"StoreScreen|1"});
    EXPECT_EQ(Ask(m_file, questions[1]), (Texts{"eRANKED|VAULT_RUN|ARENA|5|60.0", "eRANKED|BRAWL|MINES|1|0.0"}));
    const auto offers = std::stoul(Ask(m_file, "SELECT COUNT(*) FROM offers")[0]);
    const Texts unsold = Ask(m_file, questions[2]);
    EXPECT_EQ(unsold.size(), offers - 1);
    EXPECT_EQ(std::ranges::count_if(unsold, [](const auto& row) { return row.starts_with("DAILY_FREE_COINS|"); }), 0);
    EXPECT_EQ(Ask(m_file, questions[3]), Texts{"StoreScreen|GEMS|1|1"});
    const std::string first = Ask(m_file, "SELECT date(MIN(received)) FROM events")[0];
    EXPECT_EQ(Ask(m_file, questions[4]), Texts{first + "|2|1|0"});
}

} // namespace
