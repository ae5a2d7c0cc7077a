#pragma once
// A content server with files that the test sets, and a game that can be restarted.
#include "engine/core/World.h"
#include "engine/network/Http.h"
#include "tests/Patience.h"
#include "tests/TestFolder.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <mutex>
#include <thread>

class TravelTest : public testing::Test {
protected:
    TravelTest() {
        m_server.Get(".*", [this](const httplib::Request& request, httplib::Response& reply) {
            const std::lock_guard lock(m_lock);
            ++m_asked[request.path];
            const auto found = m_served.find(request.path);
            if (found == m_served.end()) reply.status = 404;
            else if (found->second != "endless") reply.set_content(found->second, "text/plain");
            else
                reply.set_chunked_content_provider("text/plain", [](std::size_t, httplib::DataSink& sink) {
                    static const std::string bytes(1 << 20, 'x');
                    return sink.write(bytes.data(), bytes.size());
                });
        });
        m_server.set_keep_alive_max_count(1);
        m_address = "http://127.0.0.1:" + std::to_string(m_server.bind_to_any_port("127.0.0.1"));
        m_thread = std::thread([this] { m_server.listen_after_bind(); });
        while (!m_server.is_running()) std::this_thread::yield();
    }
    ~TravelTest() override {
        m_world.reset();
        StopServer();
    }
    void StopServer() {
        m_server.stop();
        if (m_thread.joinable()) m_thread.join();
    }
    template <class Condition>
    bool RunUntil(Condition condition) {
        const Patience patience(60);
        while (!condition()) {
            if (patience.IsOver()) return false;
            engine::Http::Get().Update();
            m_world->Frame(0.02);
            m_world->EndFrame();
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
        return true;
    }

    const std::string m_folder = FreshFolder();
    std::mutex m_lock;
    std::map<std::string, std::string> m_served; // by path: "/Index.txt"
    std::map<std::string, int> m_asked;
    std::string m_address;
    std::optional<engine::World> m_world;

private:
    httplib::Server m_server;
    std::thread m_thread;
};
