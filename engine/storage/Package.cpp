#include "Package.h"

#include "Files.h"

#include <algorithm>
#include <array>
#include <fstream>
#include <stdexcept>

namespace engine {

namespace {

constexpr std::uint64_t EndSize = 22, HeaderSize = 30;
constexpr std::uint32_t EndMark = 0x06054B50, RowMark = 0x02014B50, HeaderMark = 0x04034B50;

// Takes little-endian numbers and texts one after the other.
class Cursor {
public:
    explicit Cursor(std::string_view bytes) : m_left(bytes) {}
    std::string_view Text(std::size_t size) {
        if (size > m_left.size()) throw std::runtime_error("its table is cut short");
        const auto text = m_left.substr(0, size);
        m_left.remove_prefix(size);
        return text;
    }
    std::uint32_t Number(std::size_t bytes) {
        std::uint32_t number = 0;
        for (int shift = 0; const char byte : Text(bytes)) {
            number |= std::uint32_t{static_cast<unsigned char>(byte)} << shift;
            shift += 8;
        }
        return number;
    }

private:
    std::string_view m_left;
};

// CRC-32, as zip archives have it.
std::uint32_t SumOf(std::string_view bytes) {
    static constexpr auto table = [] {
        std::array<std::uint32_t, 256> sums{};
        for (std::uint32_t i = 0; i < sums.size(); ++i) {
            std::uint32_t sum = i;
            for (int bit = 0; bit < 8; ++bit) sum = sum >> 1 ^ (sum & 1 ? 0xEDB88320 : 0);
            sums[i] = sum;
        }
        return sums;
    }();
    std::uint32_t sum = ~0U;
    for (const char byte : bytes) sum = sum >> 8 ^ table[(sum ^ static_cast<unsigned char>(byte)) & 0xFF];
    return ~sum;
}

// One row of the table: the file's name and where it lies.
std::pair<std::string, Package::Entry> ReadRow(Cursor& row) {
    if (row.Number(4) != RowMark) throw std::runtime_error("its table is damaged");
    row.Text(4); // versions
    const bool isLocked = row.Number(2) & 1, isPressed = row.Number(2) != 0;
    row.Text(4); // time and date
    Package::Entry entry{.sum = row.Number(4)};
    row.Text(4); // the compressed size
    entry.size = row.Number(4);
    const std::size_t nameSize = row.Number(2), extraSize = row.Number(2), noteSize = row.Number(2);
    row.Text(8); // disk and attributes
    entry.place = row.Number(4);
    std::string name(row.Text(nameSize));
    row.Text(extraSize + noteSize);
    if (isLocked || isPressed) throw std::runtime_error(name + " is not stored as it is");
    return {std::move(name), entry};
}

} // namespace

Package::Package(const std::string& file) : Package(std::make_unique<std::ifstream>(file, std::ios::binary)) {}

Package::Package(std::unique_ptr<std::istream> bytes) : m_file(std::move(bytes)) {
    m_file->seekg(0, std::ios::end);
    const auto size = static_cast<std::streamoff>(m_file->tellg());
    if (size < static_cast<std::streamoff>(EndSize)) throw std::runtime_error("it is no package");
    m_size = static_cast<std::uint64_t>(size);

    const std::string endBytes = Bytes(m_size - EndSize, EndSize);
    Cursor end(endBytes);
    if (end.Number(4) != EndMark) throw std::runtime_error("it is no package, or cut short");
    end.Text(6); // disks
    const std::uint32_t count = end.Number(2), tableSize = end.Number(4), tablePlace = end.Number(4);
    const std::string table = Bytes(tablePlace, tableSize);
    Cursor rows(table);
    std::uint64_t total = 0;
    for (std::uint32_t i = 0; i < count; ++i) {
        auto [name, entry] = ReadRow(rows);
        if (name.ends_with('/')) continue; // a folder
        if (!IsPlainPath(name)) throw std::runtime_error("a file in it has no proper name");
        total += entry.size;
        if (!m_entries.emplace(std::move(name), entry).second) throw std::runtime_error("a file is in it twice");
    }
    if (total > m_size) throw std::runtime_error("its files claim more than there is"); // or lie over one another
}

std::optional<std::string> Package::Read(std::string_view name) const {
    const auto found = m_entries.find(name);
    if (found == m_entries.end()) return {};
    const Entry& entry = found->second;
    const std::string headerBytes = Bytes(entry.place, HeaderSize);
    if (headerBytes.size() < HeaderSize) return {};
    Cursor header(headerBytes);
    if (header.Number(4) != HeaderMark) return {};
    header.Text(HeaderSize - 8);
    const std::uint64_t nameSize = header.Number(2), extraSize = header.Number(2);
    std::string bytes = Bytes(entry.place + HeaderSize + nameSize + extraSize, entry.size);
    if (bytes.size() != entry.size || SumOf(bytes) != entry.sum) return {};
    return bytes;
}

std::string Package::Bytes(std::uint64_t place, std::uint64_t count) const {
    if (place >= m_size) return {};
    std::string bytes(std::min(count, m_size - place), '\0');
    m_file->clear();
    m_file->seekg(static_cast<std::streamoff>(place));
    m_file->read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    bytes.resize(static_cast<std::size_t>(m_file->gcount()));
    return bytes;
}

} // namespace engine
