#include "Files.h"

#include <algorithm>
#include <cstdint>
#include <filesystem>
#include <fstream>
#include <memory>
#include <sstream>

namespace engine {

namespace fs = std::filesystem;

namespace {

bool MakeFolderOf(const std::string& path) {
    const fs::path folder = fs::path(path).parent_path();
    return folder.empty() || MakeFolder(folder.string());
}

bool Write(const std::string& path, std::string_view bytes, std::ios::openmode mode) {
    std::ofstream file(path, std::ios::binary | mode);
    file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    file.close(); // a full disk may show only here
    return !file.fail();
}

constexpr std::string_view Base64 = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

} // namespace

std::string ReadFile(const std::string& path) {
    std::error_code error;
    if (!fs::is_regular_file(path, error)) return {};
    std::ostringstream bytes;
    bytes << std::ifstream(path, std::ios::binary).rdbuf();
    return std::move(bytes).str();
}

bool WriteFile(const std::string& path, std::string_view bytes) {
    const std::string fresh = path + ".new";
    if (MakeFolderOf(path) && Write(fresh, bytes, std::ios::trunc) && MoveFile(fresh, path)) return true;
    DeleteFile(fresh);
    return false;
}

bool AppendFile(const std::string& path, std::string_view bytes) {
    return MakeFolderOf(path) && Write(path, bytes, std::ios::app);
}

bool FileExists(const std::string& path) {
    std::error_code error;
    return fs::exists(path, error);
}

bool DeleteFile(const std::string& path) {
    std::error_code error;
    return fs::remove(path, error);
}

bool MoveFile(const std::string& from, const std::string& to) {
    std::error_code error;
    fs::rename(from, to, error);
    return !error;
}

bool MakeFolder(const std::string& path) {
    std::error_code error;
    fs::create_directories(path, error);
    return fs::is_directory(path, error);
}

bool HasRoom(const std::string& folder, std::uintmax_t bytes) {
    std::error_code error; // if there is one, space() gives the largest number
    return fs::space(folder, error).available >= bytes;
}

std::vector<std::string> ListFiles(const std::string& folder, const std::string& ending) {
    std::vector<std::string> names;
    std::error_code error;
    for (const auto& entry : fs::directory_iterator(folder, error))
        if (const std::string name = entry.path().filename(); entry.is_regular_file(error) && name.ends_with(ending))
            names.push_back(name);
    std::ranges::sort(names);
    return names;
}

bool IsPlainName(std::string_view name) {
    return !name.empty() && name != "." && name.find("..") == name.npos &&
           name.find_first_of(std::string_view("/\\\0", 3)) == name.npos;
}

bool IsPlainPath(std::string_view path) {
    for (std::size_t end = path.find('/'); end != path.npos; end = path.find('/')) {
        if (!IsPlainName(path.substr(0, end))) return false;
        path.remove_prefix(end + 1);
    }
    return IsPlainName(path);
}

std::string ToBase64(std::string_view bytes) {
    std::string text;
    for (std::size_t i = 0; i < bytes.size(); i += 3) {
        std::uint32_t group = 0;
        for (std::size_t k = 0; k < 3; ++k)
            group = group << 8 | (i + k < bytes.size() ? static_cast<unsigned char>(bytes[i + k]) : 0);
        for (std::size_t k = 0; k < 4; ++k) text += i + k <= bytes.size() ? Base64[group >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

// Line breaks and blanks are skipped; any other strange letter makes the whole text unreadable.
std::string FromBase64(std::string_view text) {
    std::string bytes;
    std::uint32_t group = 0;
    int bits = 0;
    while (!text.empty() && text.back() == '=') text.remove_suffix(1);
    for (const char letter : text) {
        if (letter == '\n' || letter == '\r' || letter == ' ') continue;
        const auto value = Base64.find(letter);
        if (value == Base64.npos) return {};
        group = group << 6 | static_cast<std::uint32_t>(value);
        if ((bits += 6) >= 8) bytes += static_cast<char>(group >> (bits -= 8));
    }
    return bytes;
}

} // namespace engine
