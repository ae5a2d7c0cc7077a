#include "AbilityRecord.h"

#include "engine/storage/GameFile.h"

namespace Vask_Combat {

const AbilityFile& AbilityFile::Get() {
    static const AbilityFile file = [] {
        auto read = engine::ReadGameFile<AbilityFile>("assets/fights/abilities.json");
        for (auto& [name, profile] : read.sounds) profile.Initialize();
        return read;
    }();
    return file;
}

const AbilityRecord* AbilityFile::Find(const std::string& superstar, const std::string& ability) const {
    const auto* own = abilities.Find(superstar);
    return own ? own->Find(ability) : nullptr;
}

} // namespace Vask_Combat
