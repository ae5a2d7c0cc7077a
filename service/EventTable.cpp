#include "EventTable.h"

#include "engine/network/Http.h"
#include "engine/storage/GameFile.h"
#include "engine/text/Text.h"

namespace service {

EventTable::EventTable() {
    m_events = engine::ReadGameFile<OzyX::MappedEventData>(OzyX::MappedEventData::File);
    m_events.mappedEvents.push_back(
        {"RegisterNotifications", "notification/register", OzyX::EventType::POST}); // sent by the client library itself
}

namespace {
// The path's values for the {places}, or none when it does not fit.
std::optional<std::vector<std::string>> Fit(const std::string& pattern, const std::vector<std::string>& parts) {
    const std::vector<std::string> wanted = engine::SplitText(pattern, '/');
    if (wanted.size() != parts.size()) return {};
    std::vector<std::string> attributes;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        if (wanted[i].starts_with('{')) attributes.push_back(engine::UnescapeUrl(parts[i]));
        else if (wanted[i] != parts[i]) return {};
    }
    return attributes;
}
} // namespace

std::optional<EventTable::Match> EventTable::Find(const std::string& verb, const std::string& path) const {
    const std::vector<std::string> parts = engine::SplitText(path, '/');
    for (const OzyX::ServerEvent& event : m_events.mappedEvents) {
        if (engine::ToName(event.eventType) != verb) continue;
        if (auto attributes = Fit(event.eventPath, parts)) return Match{event.eventKey, std::move(*attributes)};
    }
    return {};
}

} // namespace service
