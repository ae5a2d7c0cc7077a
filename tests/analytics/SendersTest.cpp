// How events are sent to the analytics services.
#include "Reports.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Table.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/ozyx/OzyAnalyticsSetting.h"
#include "game/reports/senders/FireBaseAnalytics.h"
#include "game/reports/senders/OzyAnalytics.h"
#include "tests/shell/GameTest.h"

#include <httplib.h>

using namespace engine;
using OzyX::OzyAnalytics;
using OzyX::OzyAnalyticsSetting;
using Texts = std::vector<std::string>;

namespace {

// An external service's server, which stores what it receives.
class Ear {
public:
    // Binding comes first, as it finds the free port for the address; then the server listens on
    // its own thread. The constructor returns only once it runs, so no request comes too early and
    // the destructor stops a running server.
    Ear() {
        m_server.set_keep_alive_max_count(1); // else stopping it would wait for the next request
        m_server.Post(
            ".*", [this](const httplib::Request& request, httplib::Response&, const httplib::ContentReader& read) {
                std::string body = request.get_header_value("Authorization") + " " + request.path + "?";
                // The true after the comma tells the reader to go on; false would break off the
                // body.
                read([&body](const char* bytes, std::size_t count) { return body.append(bytes, count), true; });
                // The handler runs on a thread of the server while the test may be calling
                // GetHeard.
                const std::lock_guard lock(m_lock);
                m_heard.push_back(body);
            });
        m_address = "http://127.0.0.1:" + std::to_string(m_server.bind_to_any_port("127.0.0.1"));
        m_thread = std::thread([this] { m_server.listen_after_bind(); });
        while (!m_server.is_running()) std::this_thread::yield();
    }
    // Listening ends only by stop, so a join before it would wait without end.
    ~Ear() {
        m_server.stop();
        m_thread.join();
    }
    Texts GetHeard() const {
        const std::lock_guard lock(m_lock);
        return m_heard;
    }
    std::string m_address;

private:
    mutable std::mutex m_lock;
    Texts m_heard;
    httplib::Server m_server;
    std::thread m_thread;
};

class SendersTest : public BackendTest {
protected:
    ~SendersTest() override {
        SetLogOutput({});
        // The setting is shared by the whole process and the tests change its address and key.
        // m_setting was copied before the test began.
        OzyAnalyticsSetting::Instance() = m_setting;
    }
    const OzyAnalyticsSetting m_setting = OzyAnalyticsSetting::Instance();
};

TEST_F(SendersTest, AFormHoldsEveryFieldInItsPlace) {
    Ear ear;
    OzyAnalyticsSetting::Instance().productionEventURL = ear.m_address + "/in";
    OzyAnalyticsSetting::Instance().productionKey = "key";
    // Index 0 is the name and 1 to 20 are the parameters; what stands after them is not sent.
    Texts event(23);
    event[0] = "Race_Start";
    // Sent raw, & and = would split the form and + would be read as a space. Expected are %7C,
    // %20, %26, %3D, %C3%BC for the two bytes of one letter, and %2B.
    event[1] = "a|b &=\xC3\xBC+";
    event[20] = "last";
    event[21] = "never sent";
    OzyAnalytics::Result result;
    OzyAnalytics::Instance().LogEvent(event, [&](const OzyAnalytics::Result& told) {
        result = told;
        EXPECT_TRUE(ear.GetHeard().empty()); // called before it is sent
    });
    ASSERT_TRUE(RunUntil([&] { return !ear.GetHeard().empty(); }));

    const std::string form = ear.GetHeard()[0];
    EXPECT_TRUE(form.starts_with("key /in?event_name=Race_Start&time_stamp=")) << form;
    EXPECT_NE(form.find("&param1=a%7Cb%20%26%3D%C3%BC%2B&param2=&param3=&"), form.npos) << form;
    EXPECT_TRUE(form.ends_with("&param19=&param20=last&advid=ad_vendor_id_123")) << form;
    // Cuts off key and path at the question mark and collects the names of the fields that are not
    // parameters, to fix their order.
    std::string names;
    for (const std::string& field : SplitText(form.substr(form.find('?') + 1), '&'))
        if (!field.starts_with("param")) names += field.substr(0, field.find('=')) + " ";
    EXPECT_EQ(names, "event_name time_stamp device_id session_id user_code game_id game_version advid ");
    const auto json = FromJson<Table<std::string>>(result.json);
    // The 8 named fields and 20 parameters make 28.
    ASSERT_TRUE(json && json->Size() == 28);
    EXPECT_EQ(json->At("param1"), event[1]);
    EXPECT_TRUE(result.message.starts_with("[event_name : Race_Start]  [time_stamp : "));
}

TEST_F(SendersTest, AServerThatIsAwayCostsALineInTheLog) {
    Texts log;
    SetLogOutput([&log](LogLevel, const std::string& text) { log.push_back(text); });
    const auto tell = [](int count) {
        for (int i = 0; i < count; ++i) AnalyticsHandlerHelper::Button_Clicked(std::to_string(i));
        Http::Get().WaitForAll(60);
    };
    tell(1);
    log.clear();
    OzyAnalyticsSetting::Instance().productionEventURL = "http://127.0.0.1:1/";
    // Forty events fail and give one line in all. They are gone for good: the table holds 0 from
    // before and 0, 1, 2 from after, and the return of the server adds no line.
    tell(20);
    tell(20);
    EXPECT_EQ(log.size(), 1);
    OzyAnalyticsSetting::Instance().productionEventURL = m_setting.productionEventURL;
    tell(3); // the lost event is not sent again
    EXPECT_EQ(Ask(m_folder + "analytics.db", "SELECT param2 FROM events"), (Texts{"0", "0", "1", "2"}));
    EXPECT_EQ(log.size(), 1);
}

// Several brackets go, together with the spaces before them; a text without brackets stays as it
// is.
TEST(ShortenSystem, LeavesOutWhatStandsInBrackets) {
    EXPECT_EQ(OzyX::ShortenSystem("Android OS 12 (API-31) (SP1A/210)"), "Android OS 12");
    EXPECT_EQ(OzyX::ShortenSystem("Debian 12"), "Debian 12");
}

struct Told { // to an external service
    std::string service, what;
    Table<std::string> values;
    FIELDS(service, what, values)
};

class LaunchReportsTest : public GameTest {
protected:
    LaunchReportsTest() {
        setenv("GRINDLAP_OUTSIDESERVICES_FILE", "outside.txt", 1);
        setenv("GRINDLAP_OUTSIDESERVICES_STARTSECONDS", "0", 1);
        // The first test looks for a part of this text in the services' file, to make sure that it
        // is not written there.
        setenv("GRINDLAP_ATTRIBUTION_SECRET", "nobody's business", 1);
    }
    ~LaunchReportsTest() override {
        unsetenv("GRINDLAP_OUTSIDESERVICES_FILE");
        unsetenv("GRINDLAP_OUTSIDESERVICES_STARTSECONDS");
        unsetenv("GRINDLAP_ATTRIBUTION_SECRET");
    }
    std::vector<Told> Hear(const std::string& service) const {
        std::vector<Told> heard;
        // The file has one JSON text a line. A line that cannot be read as Told is passed over.
        for (const std::string& line : SplitText(ReadFile(m_folder + "outside.txt"), '\n'))
            if (const auto told = FromJson<Told>(line); told && told->service == service) heard.push_back(*told);
        return heard;
    }
    // The result points into the given list, which must outlive it. For a name told more than once
    // it is the first, and for an unknown one it is null.
    const Told* Find(const std::vector<Told>& heard, const std::string& what) const {
        const auto found = std::ranges::find(heard, what, &Told::what);
        return found == heard.end() ? nullptr : &*found;
    }
};

TEST_F(LaunchReportsTest, TheServerAndTheServicesHearOfTheFirstLaunch) {
    GoHome();
    const std::string file = m_folder + "analytics.db";
    ASSERT_TRUE(RunUntil([&] { return !Ask(file, "SELECT id FROM events WHERE event_name = 'Home_Screen'").empty(); }));
    // Game_First_Open is left out because it waits for the store and so has no fixed place among
    // the others.
    Texts names = Ask(file, "SELECT event_name FROM events WHERE event_name <> 'Game_First_Open' ORDER BY id LIMIT 7");
    EXPECT_EQ(names, (Texts{"Game_Launch", "Campaign_FTUE", "Splash_Screen", "Device_Details", "User_Login",
                            "Ingame_Loading_Screen", "User_Profile"}));
    EXPECT_EQ(Ask(file, "SELECT param2, param19 FROM events WHERE event_name = 'Home_Screen'"),
              Texts{"True|SplashScreen|Production"});

    ASSERT_TRUE(RunUntil([] { return FireBaseAnalytics::Instance().isFirebaseInitailzed; }));
    AnalyticsHandlerHelper::User_Login("Existing", "ann");
    // Takes only events that have a param0. User_Login has none, so it is missing from this text
    // though it is found below.
    std::string told;
    const auto analytics = Hear("analytics"), attribution = Hear("attribution");
    for (const Told& each : analytics)
        if (each.what != "set" && each.values.Has("param0")) told += each.what + " ";
    EXPECT_EQ(told, "Game_First_Open User_Journey_Funel Game_Launch Splash_Screen Device_Details ");
    // The same event reaches both services in different extent. Analytics gets 22 values, empty
    // ones included; attribution gets a choice with param21 but without param1, and hears nothing
    // of User_Profile.
    const Told *everything = Find(analytics, "User_Login"), *chosen = Find(attribution, "User_Login");
    ASSERT_TRUE(everything && chosen);
    EXPECT_EQ(everything->values.Size(), 22);
    EXPECT_EQ(everything->values.At("param1") + everything->values.At("param22"), "");
    EXPECT_EQ(chosen->values.At("param21"), "AvdId");
    EXPECT_FALSE(chosen->values.Has("param1"));
    EXPECT_FALSE(Find(attribution, "User_Profile"));
    EXPECT_EQ(ReadFile(m_folder + "outside.txt").find("business"), std::string::npos);
}

TEST_F(LaunchReportsTest, ManyAtOnceArriveInOrder) {
    m_world.LoadScene("AnalyticsTester");
    const std::string file = m_folder + "analytics.db", last = "SELECT param1 FROM events WHERE id = 49";
    // Waits for row 49, so that many events are in before three of them are compared. The ids show
    // the order of arrival.
    ASSERT_TRUE(RunUntil([&] { return !Ask(file, last).empty(); }));
    EXPECT_EQ(Ask(file, "SELECT event_name, param1 FROM events WHERE id BETWEEN 3 AND 5"),
              (Texts{"POP_UP_CLICK_EVE|yes", "IAP_PURCHASE_EVE|Success1", "IAP_PURCHASE_EVE|Success2"}));
}

} // namespace
