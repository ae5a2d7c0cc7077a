#pragma once
// Answers the game's events: finds out who asks, runs the event's rule and wraps its reply.
#include "Database.h"
#include "EventTable.h"
#include "Service.h"

#include <map>
#include <mutex>

namespace service {

struct Call {
    struct IgnoreCase {
        bool operator()(const std::string& a, const std::string& b) const;
    };
    std::string verb, path, body; // the path as sent, without the query
    std::map<std::string, std::string> query{};
    std::map<std::string, std::string, IgnoreCase> headers{};
    std::string GetHeader(const std::string& name) const;
};

class Backend {
public:
    explicit Backend(const Options& options);
    std::string Answer(const Call& call); // {"status", "data", "other_updates"?}

private:
    std::string Choose(const Call& call);
    std::string Register(const Call& call);
    std::string RegisterPerson(const Call& call, const std::string& socialToken);
    std::string Login(const Call& call);
    std::string RunEvent(const Call& call, const std::string& path);
    std::string GiveToken(const std::string& user);

    const Options m_options;
    const std::string m_root; // of all paths of this application
    const EventTable m_events;
    std::mutex m_lock;
    Database m_database;
};

} // namespace service
