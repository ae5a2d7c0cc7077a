#include "MappedEventData.h"

#include "engine/core/Json.h"
#include "engine/storage/Files.h"

#include <algorithm>

namespace OzyX {

namespace {

template <class T>
T Load() {
    std::string error;
    auto table = engine::FromJson<T>(engine::ReadFile(engine::GameFolder() + T::File), &error);
    if (!table) throw std::runtime_error(std::string(T::File) + " cannot be read: " + error);
    return *std::move(table);
}

const ServerEvent* Find(const std::vector<ServerEvent>& events, const std::string& key) {
    const auto found = std::ranges::find(events, key, &ServerEvent::eventKey);
    return found == events.end() ? nullptr : &*found;
}

} // namespace

const MappedEventData& MappedEventData::Instance() {
    static const auto table = Load<MappedEventData>();
    return table;
}
const ServerEvent* MappedEventData::GetMappedEvent(const std::string& eventKey) const {
    return Find(mappedEvents, eventKey);
}

const CustomEventData& CustomEventData::Instance() {
    static const auto table = Load<CustomEventData>();
    return table;
}
const ServerEvent* CustomEventData::GetCustomEvent(const std::string& eventKey) const {
    return Find(customEvents, eventKey);
}

} // namespace OzyX
