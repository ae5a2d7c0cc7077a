#include "service/Service.h"
#include "tests/TestFolder.h"

#include <gtest/gtest.h>
#include <httplib.h>
#include <pthread.h>
#include <sys/socket.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>

namespace {
std::atomic<int> callersToRefuse = 0;
}

// Both replace the system's functions, also in the server library, whose versions use one or the other.
extern "C" int accept4(int door, sockaddr* address, socklen_t* size, int flags) {
    const int caller = static_cast<int>(syscall(SYS_accept4, door, address, size, flags));
    if (caller < 0 || callersToRefuse <= 0) return caller;
    --callersToRefuse;
    close(caller);
    errno = ENOBUFS;
    return -1;
}
extern "C" int accept(int door, sockaddr* address, socklen_t* size) { return accept4(door, address, size, 0); }

namespace {

class ContentServerTest : public testing::Test {
protected:
    std::string Get(const std::string& path) {
        const auto reply = m_client.Get("/content/" + path);
        return !reply ? "no reply" : reply->status == 200 ? reply->body : std::to_string(reply->status);
    }

    const std::string m_folder = FreshFolder();
    const service::Service m_service{{.database = m_folder + "service.db", .content = m_folder + "content"}};
    httplib::Client m_client{m_service.GetAddress()};
};

} // namespace

TEST_F(ContentServerTest, ServesFoldersAndNothingBesideThem) {
    engine::WriteFile(m_folder + "content/top.txt", "top");
    engine::WriteFile(m_folder + "content/a/b c/deep.txt", "deep");
    engine::WriteFile(m_folder + "secret.txt", "secret");
    EXPECT_EQ(Get("top.txt"), "top");
    EXPECT_EQ(Get("a/b%20c/deep.txt"), "deep");
    for (const char* path : {"../secret.txt", "a/../../secret.txt", "%2e%2e%2fsecret.txt", "a/%2e%2e/%2e%2e/secret.txt",
                             "..%5csecret.txt", "/top.txt", "a//top.txt", "a", "a/", "", "./top.txt", "top.txt%00"})
        EXPECT_EQ(Get(path), "404") << path;
}

TEST_F(ContentServerTest, ServesTheGamesOwnFolderWhereverItStarts) {
    const auto here = std::filesystem::current_path();
    std::filesystem::current_path(m_folder);
    const service::Service service{{.database = m_folder + "other.db", .content = "content"}};
    httplib::Client client(service.GetAddress());
    client.set_read_timeout(60); // on a busy machine
    const auto reply = client.Get("/content/characters.json");
    EXPECT_TRUE(reply && reply->status == 200);
    std::filesystem::current_path(here);
}

TEST_F(ContentServerTest, AnIndexNamesTheServerAsItWasAsked) {
    const std::string text = "http://{host}/content/a.png http://{host}/b";
    engine::WriteFile(m_folder + "content/game/Index.txt", text);
    engine::WriteFile(m_folder + "content/game/other.txt", text);
    EXPECT_EQ(Get("game/Index.txt"), m_service.GetAddress() + "/content/a.png " + m_service.GetAddress() + "/b");
    EXPECT_EQ(Get("game/other.txt"), text);
}

TEST_F(ContentServerTest, GoesOnWhenTheMachineCouldNotLetACallerIn) {
    engine::WriteFile(m_folder + "content/top.txt", "top");
    callersToRefuse = 2;
    for (int attempt = 0; attempt < 100 && Get("top.txt") != "top"; ++attempt)
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
    EXPECT_EQ(callersToRefuse, 0);
    EXPECT_EQ(Get("top.txt"), "top");
}

TEST_F(ContentServerTest, GoesOnWhenTheMachineAllowsNoMoreThreads) {
    engine::WriteFile(m_folder + "content/top.txt", "top");
    pthread_attr_t usual, vast;
    pthread_getattr_default_np(&usual);
    pthread_getattr_default_np(&vast);
    pthread_attr_setstacksize(&vast, std::size_t{1} << 50); // no machine has room for it
    pthread_setattr_default_np(&vast);
    m_client.set_read_timeout(0, 200'000);
    EXPECT_EQ(Get("top.txt"), "no reply");
    pthread_setattr_default_np(&usual);
    m_client.set_read_timeout(60); // on a busy machine
    EXPECT_EQ(Get("top.txt"), "top");
}

// Unpacked, or at its end, such a body may be larger than the machine's memory.
TEST_F(ContentServerTest, TakesNoBodyThatDoesNotTellItsSize) {
    constexpr const char* path = "/v2/play/grindlap/profile/register";
    m_client.set_read_timeout(60); // on a busy machine
    const auto isTaken = [](const httplib::Result& reply) { return reply && reply->status == 200; };
    EXPECT_TRUE(isTaken(m_client.Post(path, "{}", "text/plain")));
    const auto bit = [](std::size_t, httplib::DataSink& sink) { return sink.done(), true; };
    EXPECT_FALSE(isTaken(m_client.Post(path, bit, "text/plain")));
    m_client.set_compress(true);
    EXPECT_FALSE(isTaken(m_client.Post(path, "{}", "text/plain")));
}

// Packing a file takes a hundred times longer than sending it, and anybody may ask for it.
TEST_F(ContentServerTest, PacksNothing) {
    engine::WriteFile(m_folder + "content/top.json", std::string(1000, '0'));
    const auto reply = m_client.Get("/content/top.json", {{"Accept-Encoding", "gzip, br"}});
    EXPECT_TRUE(reply && reply->status == 200 && !reply->has_header("Content-Encoding"));
}

// Heads of parts can be written so that the library reads each for ten seconds.
TEST_F(ContentServerTest, TakesNoBodyInParts) {
    const char* body = "--x\r\nContent-Disposition: form-data; name=\"a\"\r\n\r\nb\r\n--x--\r\n";
    for (const char* path : {"/v2/play/grindlap/profile/register", "/ozy/analyticsapi/1.0/events"}) {
        const auto reply = m_client.Post(path, body, "multipart/form-data; boundary=x");
        EXPECT_EQ(reply ? reply->status : 0, 415) << path;
    }
}

// Some thousand ranges of a file fit into a request, and each adds a copy of it to the answer.
TEST_F(ContentServerTest, SendsOnePartOfAFileAndNeverMany) {
    engine::WriteFile(m_folder + "content/top.txt", "0123456789");
    const auto get = [this](const httplib::Ranges& ranges) {
        const auto reply = m_client.Get("/content/top.txt", {httplib::make_range_header(ranges)});
        return reply ? std::to_string(reply->status) + " " + reply->body : "no reply";
    };
    EXPECT_EQ(get({{2, 4}}), "206 234");
    EXPECT_EQ(get({{0, -1}, {0, -1}}), "416 ");
}
