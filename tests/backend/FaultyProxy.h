#pragma once
// A proxy between the game and its server that spoils answers, as bad connections and failing servers do:
//
//     m_proxy.SpoilNext("COINS_POUCH", {AnswerLost}); // the next purchase works, but the game never hears of it
//     m_proxy.SpoilAll("/inbox", ServerDown);         // from now on, for each request whose path ends like this
//     m_proxy.SpoilNone();                            // all is well again
#include <httplib.h>

#include <algorithm>
#include <atomic>
#include <deque>
#include <mutex>
#include <random>
#include <thread>
#include <utility>

struct Fault {
    int status = 0; // what the game gets in place of the server's answer; 0 leaves that as it is
    std::string body{};
    bool isServed = status == 0; // whether the server has done what it was asked for
    std::chrono::seconds delay{};
};
inline const Fault ServerDown{503};
inline const Fault ServerError{500, R"({"status":{"code":1000099}})"};
inline const Fault ForeignPage{200, "<html>Log in to the hotel's network</html>"};
inline const Fault ForeignError{404, ForeignPage.body};
inline const Fault EmptyAnswer{200};
inline const Fault AnswerWithoutData{200, R"({"status":{"code":200}})"};
inline const Fault AnswerLost{502, "", true};
inline const Fault AnswerCutOff{200, R"({"status":{"code":200,"mess)", true};
inline const Fault AnswerLate{.delay = std::chrono::seconds(1)};

class FaultyProxy {
public:
    FaultyProxy() {
        const auto pass = [this](const httplib::Request& request, httplib::Response& answer) { Pass(request, answer); };
        m_proxy.Get(".*", pass).Post(".*", pass).Put(".*", pass);
        m_proxy.set_keep_alive_max_count(1);
        m_address = "http://127.0.0.1:" + std::to_string(m_proxy.bind_to_any_port("127.0.0.1"));
        m_thread = std::thread([this] { m_proxy.listen_after_bind(); });
        while (!m_proxy.is_running()) std::this_thread::yield();
    }
    ~FaultyProxy() {
        m_proxy.stop();
        m_thread.join();
    }

    // Whoever asks the server at this address asks the proxy from now on.
    void StandBefore(std::string& address) {
        const std::lock_guard lock(m_lock);
        m_server = std::exchange(address, m_address);
    }
    void SpoilNext(const std::string& pathEnd,
                   const std::vector<Fault>& faults) { // one after the other, for a request each
        const std::lock_guard lock(m_lock);
        for (const Fault& fault : faults) m_spoiled.push_back({pathEnd, fault, false});
    }
    void SpoilAll(const std::string& pathEnd, const Fault& fault) { // takes precedence over earlier faults
        const std::lock_guard lock(m_lock);
        m_spoiled.push_front({pathEnd, fault, true});
    }
    void SpoilSome(unsigned percent) { m_percent = percent; } // of all requests, by any fault but a late answer
    void SpoilNone() {
        const std::lock_guard lock(m_lock);
        m_spoiled.clear();
        m_percent = 0;
    }

private:
    struct Spoiled {
        std::string pathEnd;
        Fault fault;
        bool isLasting;
    };

    void Pass(const httplib::Request& request, httplib::Response& answer) {
        const Fault fault = TakeFault(request.path);
        if (fault.isServed) AskServer(request, answer);
        std::this_thread::sleep_for(fault.delay);
        if (fault.status == 0) return;
        answer.status = fault.status;
        answer.set_content(fault.body, "text/html");
    }
    Fault TakeFault(const std::string& path) {
        static const Fault any[] = {ServerDown,  ServerError,       ForeignPage, ForeignError,
                                    EmptyAnswer, AnswerWithoutData, AnswerLost,  AnswerCutOff};
        const std::lock_guard lock(m_lock);
        const auto found =
            std::ranges::find_if(m_spoiled, [&](const auto& each) { return path.ends_with(each.pathEnd); });
        if (found == m_spoiled.end()) return m_random() % 100 < m_percent ? any[m_random() % std::size(any)] : Fault();
        const Fault fault = found->fault;
        if (!found->isLasting) m_spoiled.erase(found);
        return fault;
    }
    void AskServer(httplib::Request request, httplib::Response& answer) {
        httplib::Client server((std::lock_guard(m_lock), m_server));
        request.path = request.target;
        request.headers.erase("Host");
        const auto reply = server.send(request);
        answer.status = reply ? reply->status : 502;
        if (reply) answer.set_content(reply->body, "application/json");
    }

    httplib::Server m_proxy;
    std::thread m_thread;
    std::string m_address, m_server;
    std::mutex m_lock;
    std::deque<Spoiled> m_spoiled;
    std::atomic<unsigned> m_percent = 0;
    std::mt19937 m_random;
};
