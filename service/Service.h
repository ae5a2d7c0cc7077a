#pragma once
// The game's own backend and content server, on this machine: accounts, every server event, static files.
// Requests come in on threads of its own; events are carried out one after the other.
#include "engine/core/Fields.h"

#include <memory>
#include <string>

namespace service {

struct Options {
    std::string address = "127.0.0.1";
    int port = 0; // 0: any free one
    std::string appId{};
    std::string secretKey{};     // what the game must send; empty: anything will do
    std::string storeKey{};      // what the store signs its receipts with; without one nothing is sold for money
    std::string socialKey{};     // what a social network signs its tokens with; without one nobody comes from there
    std::string database{};      // the file with all accounts
    std::string content{};       // the folder that is served under /content/, as seen from the game's own
    std::string analyticsKey{};  // what a report of players' doings must carry; empty: anything will do
    std::string analytics{};     // the file that keeps them; empty: none is kept
    int mostAnalytics = 100'000; // of each kind; the oldest go first
    FIELDS(address, port, appId, secretKey, storeKey, socialKey, database, content, analyticsKey, analytics,
           mostAnalytics)
};

class Service {
public:
    explicit Service(const Options& options); // throws when it cannot listen on the address
    ~Service();
    const std::string& GetAddress() const; // http://127.0.0.1:40123

private:
    struct Inner;
    std::unique_ptr<Inner> m_inner;
};

} // namespace service
