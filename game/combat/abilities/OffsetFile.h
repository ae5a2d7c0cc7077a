#pragma once
// The abilities' offsets (assets/fights/offsets.json). The developers' bench finds and writes them: docs/fights.md.
#include "OffsetAccordingToSize.h"
#include "engine/core/Table.h"

#include <string>

namespace Vask_Combat {

class OffsetFile {
public:
    using Offsets = std::vector<OffsetAccordingToSize>;

    static OffsetFile& Get(); // the game's own
    explicit OffsetFile(const std::string& file);
    Offsets Find(const std::string& superstar, const std::string& ability) const;
    // For abilities that are made after this. False when the file cannot be written.
    bool Save(const std::string& superstar, const std::string& ability, const Offsets& offsets);

private:
    std::string m_file;
    engine::Table<engine::Table<Offsets>> m_offsets; // by superstar and ability
};

} // namespace Vask_Combat
