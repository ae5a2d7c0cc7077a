#include "OffsetFile.h"

#include "engine/core/Json.h"
#include "engine/storage/Files.h"

#include <algorithm>

using namespace engine;

namespace Vask_Combat {

namespace {

struct Place {
    Vec3 rider{0}, bike{0};
    FIELDS(rider, bike)
};
using Places = Table<Table<Table<Place>>>; // by superstar, ability and size

CharacterSize ToSize(const std::string& name) {
    const auto size = FromName<CharacterSize>(name);
    if (!size) throw std::runtime_error("assets/fights/offsets.json: nobody is of the size " + name);
    return *size;
}

// A line for each ability, so that a change is seen at a glance.
std::string Write(const Places& places) {
    std::string text = "{";
    for (const auto& [superstar, abilities] : places) {
        text += std::string(text == "{" ? "" : ",") + "\n  " + ToJson(superstar) + ": {";
        const char* before = "\n    ";
        for (const auto& [ability, offsets] : abilities) {
            text += before + ToJson(ability) + ": " + ToJson(offsets);
            before = ",\n    ";
        }
        text += "\n  }";
    }
    return text + "\n}\n";
}

} // namespace

OffsetAccordingToSize FindOffset(const std::vector<OffsetAccordingToSize>& offsets, CharacterSize size) {
    const auto found = std::ranges::find(offsets, size, &OffsetAccordingToSize::characterSize);
    return found == offsets.end() ? OffsetAccordingToSize{size} : *found;
}

OffsetFile::OffsetFile(const std::string& file) : m_file(file) {
    std::string fault;
    const auto known = FromJson<Places>(ReadFile(m_file), &fault, UnknownKeys::Refuse);
    if (!known) throw std::runtime_error(m_file + ": " + fault);
    for (const auto& [superstar, abilities] : *known)
        for (const auto& [ability, sizes] : abilities)
            for (const auto& [size, place] : sizes)
                m_offsets[superstar][ability].push_back({ToSize(size), place.rider, place.bike});
}

OffsetFile& OffsetFile::Get() {
    static OffsetFile file(GameFolder() + "assets/fights/offsets.json");
    return file;
}

OffsetFile::Offsets OffsetFile::Find(const std::string& superstar, const std::string& ability) const {
    const auto* own = m_offsets.Find(superstar);
    const Offsets* found = own ? own->Find(ability) : nullptr;
    return found ? *found : Offsets{};
}

bool OffsetFile::Save(const std::string& superstar, const std::string& ability, const Offsets& offsets) {
    m_offsets[superstar][ability] = offsets;
    Places places;
    for (const auto& [name, abilities] : m_offsets)
        for (const auto& [id, entries] : abilities)
            for (const OffsetAccordingToSize& entry : entries)
                places[name][id][ToName(entry.characterSize)] = {entry.offset, entry.bikeOffset};
    return WriteFile(m_file, Write(places));
}

} // namespace Vask_Combat
