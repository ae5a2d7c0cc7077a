#pragma once
// What a server event does. Each rule is a function named after its event:
//     RULE(FetchEnergy) { return Reply(event.account.profile.energy); }
// It runs in a transaction of its own; a Refusal takes back whatever it did.
#include "Account.h"
#include "Clock.h"
#include "Refusal.h"
#include "Service.h"
#include "engine/core/Json.h"

#include <map>

namespace service {

// One event as it came in. Nothing in it may be trusted.
struct Event {
    Account& account;
    std::vector<std::string> attributes;
    std::map<std::string, std::string> query;
    std::string body;
    const Options& options;
    std::string otherUser; // whose profile is asked for, when not the player's own

    bool GetFlag(const std::string& name) const { return Find(name) == "True"; }
    std::string Find(const std::string& name) const {
        const auto found = query.find(name);
        return found == query.end() ? "" : found->second;
    }
    int GetNumber(std::size_t attribute) const; // refuses what is none
    template <class T>
    T ReadBody() const {
        std::string error;
        auto record = engine::FromJson<T>(body, &error);
        if (!record) throw Refusal(code::ERR_FORMAT_ERR, "The body does not fit: " + error);
        return *std::move(record);
    }
};

struct Reply {
    template <class T>
    explicit Reply(const T& record) : data(engine::ToJson(record)) {}
    Reply() = default;
    std::string data = "{}"; // JSON
};

using Rule = Reply (*)(Event& event);
std::map<std::string, Rule>& Rules();
bool AddRule(const char* event, Rule rule);

#define RULE(name)                                                                                                     \
    static Reply name##Rule(Event& event);                                                                             \
    [[maybe_unused]] static const bool is##name##Known = AddRule(#name, &name##Rule);                                  \
    static Reply name##Rule([[maybe_unused]] Event& event)

} // namespace service
