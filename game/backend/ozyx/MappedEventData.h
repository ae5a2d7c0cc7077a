#pragma once
// The verb and path of each server event. The game and the service read the same table.
#include "engine/core/Fields.h"
#include "engine/core/Names.h"

#include <string>
#include <vector>

namespace OzyX {

NAMED_ENUM(EventType, GET = 0, POST = 1, PUT = 2)

struct ServerEvent {
    std::string eventKey;
    std::string eventPath; // relative to the service, with places {0}, {1} for the attributes
    EventType eventType = EventType::GET;
    FIELDS(eventKey, eventPath, eventType)
};

struct MappedEventData {
    static constexpr const char* File = "assets/MappedEventData.json";
    std::vector<ServerEvent> mappedEvents;
    FIELDS(mappedEvents)

    static const MappedEventData& Instance();
    const ServerEvent* GetMappedEvent(const std::string& eventKey) const;
};

// The developers' own events, searched when the first table lacks a key.
struct CustomEventData {
    static constexpr const char* File = "assets/CustomEventData.json";
    std::vector<ServerEvent> customEvents;
    FIELDS(customEvents)

    static const CustomEventData& Instance();
    const ServerEvent* GetCustomEvent(const std::string& eventKey) const;
};

} // namespace OzyX
