// The HTTP client against a real server on this machine.
#include "engine/network/Http.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <algorithm>
#include <thread>

using namespace engine;

namespace {

class HttpTest : public testing::Test {
protected:
    HttpTest() {
        m_server.set_keep_alive_max_count(1);
        m_server.Get("/echo", [](const httplib::Request& request, httplib::Response& reply) {
            reply.set_content(request.target, "text/plain");
        });
        const auto mirror = [](const httplib::Request& request, httplib::Response& reply) {
            reply.set_content(request.method + "|" + request.body, "text/plain");
        };
        m_server.Post("/mirror", mirror);
        m_server.Put("/mirror", mirror);
        m_server.Get("/slow", [](const httplib::Request&, httplib::Response&) {
            std::this_thread::sleep_for(std::chrono::milliseconds(300));
        });
        m_server.Get("/endless", [](const httplib::Request&, httplib::Response& reply) {
            reply.set_chunked_content_provider("text/plain", [](std::size_t, httplib::DataSink& sink) {
                static const std::string bytes(1 << 20, ' ');
                return sink.write(bytes.data(), bytes.size());
            });
        });
        m_address = "http://127.0.0.1:" + std::to_string(m_server.bind_to_any_port("127.0.0.1"));
        m_thread = std::thread([this] { m_server.listen_after_bind(); });
        while (!m_server.is_running()) std::this_thread::yield();
    }
    ~HttpTest() override {
        m_server.stop();
        m_thread.join();
    }

    HttpReply Ask(HttpRequest request) {
        HttpReply answer;
        request.address = m_address + request.address;
        Http::Get().Send(std::move(request), [&](const HttpReply& reply) { answer = reply; });
        Http::Get().WaitForAll(60);
        return answer;
    }

    httplib::Server m_server;
    std::string m_address;
    std::thread m_thread;
};

TEST_F(HttpTest, SendsWhatItIsGiven) {
    EXPECT_EQ(Ask({.address = "/echo?b=%201&a=2"}).body, "/echo?b=%201&a=2");
    const std::string bytes("{\"a\":\"\0\xC3\xA9\"}", 11);
    EXPECT_EQ(Ask({.verb = "POST", .address = "/mirror", .body = bytes}).body, "POST|" + bytes);
    EXPECT_EQ(Ask({.verb = "PUT", .address = "/mirror"}).body, "PUT|");
}

// Reads the raw bytes, as server libraries hide empty headers and the order of headers.
TEST(HttpWireTest, SendsHeadersInOrderAndEmptyOnesToo) {
    const int listener = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in place{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
    socklen_t size = sizeof place;
    ASSERT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&place), size), 0);
    ASSERT_EQ(listen(listener, 1), 0);
    getsockname(listener, reinterpret_cast<sockaddr*>(&place), &size);
    std::string received(4096, '\0');
    std::thread server([&] {
        const int client = accept(listener, nullptr, nullptr);
        received.resize(std::max<ssize_t>(0, recv(client, received.data(), received.size(), 0)));
        const std::string reply = "HTTP/1.1 204 None\r\n\r\n";
        send(client, reply.data(), reply.size(), 0);
        close(client);
    });
    Http::Get().Send({.address = "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port)) + "/",
                      .headers = {{"secret-key", "k"}, {"Authorization", ""}, {"Content-Type", "application/json"}}},
                     nullptr);
    Http::Get().WaitForAll(60);
    server.join();
    close(listener);
    EXPECT_NE(received.find("secret-key: k\r\nAuthorization:\r\nContent-Type: application/json\r\n"), received.npos)
        << received;
}

TEST_F(HttpTest, TellsApartWhatWentWrong) {
    const HttpReply missing = Ask({.address = "/nowhere"});
    EXPECT_EQ(missing.status, 404);
    EXPECT_FALSE(missing.error.empty());

    const HttpReply late = Ask({.address = "/slow", .seconds = 0.05});
    EXPECT_EQ(late.status, 0);
    EXPECT_EQ(late.error, "Request timeout");

    const HttpReply forged = Ask({.address = "/echo", .headers = {{"One", "x\r\nTwo: y"}}});
    EXPECT_EQ(forged.status, 0);
    EXPECT_FALSE(forged.error.empty());

    for (const char* address : {"http://127.0.0.1:1/", "file:///etc/hostname", "", "http://"}) {
        HttpReply reply{.status = 1};
        Http::Get().Send({.address = address}, [&](const HttpReply& answer) { reply = answer; });
        Http::Get().WaitForAll(60);
        EXPECT_EQ(reply.status, 0) << address;
        EXPECT_FALSE(reply.error.empty()) << address;
        EXPECT_NE(reply.error, "Request timeout") << address;
    }
}

TEST_F(HttpTest, TakesNoMoreThanItWants) {
    const HttpReply reply = Ask({.address = "/echo?123", .mostBytes = 8});
    EXPECT_EQ(reply.status, 0);
    EXPECT_EQ(reply.error, "The reply is too long");
    EXPECT_EQ(Ask({.address = "/echo?123", .mostBytes = 9}).body, "/echo?123");
    EXPECT_EQ(Ask({.address = "/endless"}).error, "The reply is too long") << "it filled the memory";

    std::string pieces;
    const HttpReply piecewise =
        Ask({.address = "/echo?123", .receive = [&](std::string_view bytes) { pieces += bytes; }});
    EXPECT_EQ(piecewise.status, 200);
    EXPECT_EQ(piecewise.body + pieces, "/echo?123");
}

TEST_F(HttpTest, AnswersEachOnceOnALaterFrame) {
    int answers = 0, cancelled = 0;
    HttpId second = 0;
    Http& http = Http::Get();
    http.Send({.address = m_address + "/echo"}, [&](const HttpReply&) {
        ++answers;
        http.Cancel(second);
        http.Send({.address = m_address + "/echo"}, [&](const HttpReply&) { ++answers; });
        throw std::runtime_error("ends this callback alone");
    });
    second = http.Send({.address = m_address + "/slow"}, [&](const HttpReply&) { ++cancelled; });
    EXPECT_EQ(answers, 0);
    for (int i = 0; i < 50; ++i) http.Send({.address = m_address + "/echo"}, [&](const HttpReply&) { ++answers; });
    http.WaitForAll(60);
    EXPECT_EQ(answers, 52);
    EXPECT_EQ(cancelled, 0);
}

TEST_F(HttpTest, ProbesWithoutSending) {
    int reached = -1, refused = -1;
    ProbeHost(m_address, 2, [&](bool isThere) { reached = isThere; });
    ProbeHost("http://127.0.0.1:1", 2, [&](bool isThere) { refused = isThere; });
    Http::Get().WaitForAll(60);
    EXPECT_EQ(reached, 1);
    EXPECT_EQ(refused, 0);
}

TEST(HttpTextTest, Escapes) {
    EXPECT_EQ(EscapeUrl("a b/c?d=é&~"), "a%20b%2Fc%3Fd%3D%C3%A9%26~");
    EXPECT_EQ(MakeForm({{"param1", "a=b"}, {"", ""}}), "param1=a%3Db&=");
    EXPECT_EQ(GetNetworkKind("http://127.0.0.1:80"), NetworkKind::Lan);
}

} // namespace
