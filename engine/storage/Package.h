#pragma once
// A folder in one file, as tools/pack makes it: a zip archive whose files are stored as they are. Only its table is in
// memory. It may come from outside, so everything in it is checked.
#include <cstdint>
#include <istream>
#include <map>
#include <memory>
#include <optional>
#include <string>

namespace engine {

class Package {
public:
    explicit Package(const std::string& file); // both throw when it is none, or cut short
    explicit Package(std::unique_ptr<std::istream> bytes);

    bool Has(std::string_view name) const { return m_entries.find(name) != m_entries.end(); } // "bikes/wheel.png"
    std::optional<std::string> Read(std::string_view name) const; // none when it is not there, or damaged

    struct Entry {
        std::uint32_t place = 0, size = 0, sum = 0; // place: of the file's own header; sum: CRC-32
    };
    const std::map<std::string, Entry, std::less<>>& GetEntries() const { return m_entries; }

private:
    std::string Bytes(std::uint64_t place, std::uint64_t count) const; // fewer at the end

    std::unique_ptr<std::istream> m_file;
    std::uint64_t m_size = 0;
    std::map<std::string, Entry, std::less<>> m_entries;
};

} // namespace engine
