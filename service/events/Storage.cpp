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
Reply SaveAll(Event& event, const std::string& kind) {
    constexpr std::size_t MostBytes = 1 << 18; // all of it is read at once, while other players wait
    const engine::DateTime now = Now();
    for (const auto& [key, value] : event.ReadBody<engine::Table<engine::JsonText>>())
        event.account.Save(kind, Entry{key, value, now, now}, key);
    const Reply reply(LoadAll(event.account, kind));
    Require(reply.data.size() <= MostBytes, code::ERR_INVALID_VAL, "That is more than is kept for a player.");
    return reply;
}

} // namespace

RULE(ReadServerSidePlayerPref) { return Reply(LoadAll(event.account, "preference")); }

RULE(SaveServerSidePlayerPref) { return SaveAll(event, "preference"); }

RULE(GetUserState) {
    const auto entry = event.account.Load<Entry>("state", event.attributes[0]);
    if (entry.key.empty()) throw Refusal(code::ERR_KEY_NOT_FOUND, "Nothing is kept under this key.");
    return Reply(entry);
}

RULE(SetUserStateMultiple) { return SaveAll(event, "state"); }

} // namespace service
