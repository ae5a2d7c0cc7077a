#pragma once
// The synced files of this machine, and the index that tells their versions. The game may be killed at any moment: new
// files are kept aside until all that belong together have come, and an interrupted change is finished by the next
// Open.
#include "engine/core/Fields.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace OzyX {

// A line of an index, the server's or this machine's.
struct FileData {
    std::string name;
    float ver = 0;
    std::string url{}; // where the server has it
    std::uint32_t size = 0;
    std::string type{}; // "Texture"; "merge" for a text that is put behind the held one; else it replaces the held file
    std::string fullpath{};
    bool is_encrypted = false; // not used: the reader of a file knows
    FIELDS(name, ver, url, size, type, fullpath, is_encrypted)
};
inline constexpr const char* VersionRecord = "K_VERSION"; // an index's entry for the game version that it needs

struct PlacedFile {
    FileData file;
    std::string place; // "Assets/crowd.png"
    FIELDS(file, place)
};

class ContentFolder {
public:
    // Until the first change the index is that of the files that the game carries.
    void Open(const std::string& folder, const std::string& carriedIndex);
    std::string GetPath(const std::string& place) const { return m_folder + place; }

    bool SetAside(const std::string& place, std::string_view bytes) const;
    void PutInPlace(const std::vector<PlacedFile>& arrived); // all or none

    const FileData* Find(std::string_view name) const;
    void Learn(const FileData& file); // notes its version; written with the next change

private:
    void Finish(const std::vector<PlacedFile>& arrived);

    std::string m_folder;
    std::vector<FileData> m_index;
};

} // namespace OzyX
