// What the game keeps with the account: preferences that follow the player, and free states by key.
#include "service/Rule.h"

namespace service {

namespace {

struct Entry {
    std::string key;
    engine::JsonText value;
    engine::DateTime version, last_modified;
    FIELDS(key, value, version, last_modified)
};

std::vector<Entry> LoadAll(const Account& account, const std::string& kind) {
    std::vector<Entry> entries;
    for (const std::string& key : account.GetNames(kind)) entries.push_back(account.Load<Entry>(kind, key));
    return entries;
}

// Adds to what is there: a game that starts before it has read its preferences must not wipe them.
void SaveAll(Event& event, const std::string& kind) {
    const engine::DateTime now = Now();
    for (const auto& [key, value] : event.ReadBody<engine::Table<engine::JsonText>>())
        event.account.Save(kind, Entry{key, value, now, now}, key);
}

} // namespace

RULE(ReadServerSidePlayerPref) { return Reply(LoadAll(event.account, "preference")); }

RULE(SaveServerSidePlayerPref) {
    SaveAll(event, "preference");
    return Reply(LoadAll(event.account, "preference"));
}

RULE(GetUserState) {
    const auto entry = event.account.Load<Entry>("state", event.attributes[0]);
    if (entry.key.empty()) throw Refusal(code::ERR_KEY_NOT_FOUND, "Nothing is kept under this key.");
    return Reply(entry);
}

RULE(SetUserStateMultiple) {
    SaveAll(event, "state");
    return Reply(LoadAll(event.account, "state"));
}

} // namespace service
