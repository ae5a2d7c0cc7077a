#include "MappedEventData.h"

#include "engine/storage/GameFile.h"

#include <algorithm>

namespace OzyX {

namespace {

const ServerEvent* Find(const std::vector<ServerEvent>& events, const std::string& key) {
    const auto found = std::ranges::find(events, key, &ServerEvent::eventKey);
    return found == events.end() ? nullptr : &*found;
}

} // namespace

const MappedEventData& MappedEventData::Instance() {
    static const auto table = engine::ReadGameFile<MappedEventData>(MappedEventData::File);
    return table;
}
const ServerEvent* MappedEventData::GetMappedEvent(const std::string& eventKey) const {
    return Find(mappedEvents, eventKey);
}

const CustomEventData& CustomEventData::Instance() {
    static const auto table = engine::ReadGameFile<CustomEventData>(CustomEventData::File);
    return table;
}
const ServerEvent* CustomEventData::GetCustomEvent(const std::string& eventKey) const {
    return Find(customEvents, eventKey);
}

} // namespace OzyX
