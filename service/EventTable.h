#pragma once
// Finds a request's event in the table from which the game makes its requests.
#include "game/backend/ozyx/MappedEventData.h"

#include <optional>

namespace service {

class EventTable {
public:
    EventTable();
    struct Match {
        std::string eventKey;
        std::vector<std::string> attributes;
    };
    std::optional<Match> Find(const std::string& verb, const std::string& path) const; // the path as sent

private:
    OzyX::MappedEventData m_events;
};

} // namespace service
