#pragma once
// The player's data folder and the game's read-only folder. Reading fails with empty text, writing with false.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

std::string DataFolder();                      // the player's files; ends with '/'
void SetDataFolder(const std::string& folder); // tests, --data
std::string GameFolder();                      // content/ and assets/ stand here; ends with '/'

std::string ReadFile(const std::string& path);
bool WriteFile(const std::string& path, std::string_view bytes); // whole or not at all; makes folders
bool AppendFile(const std::string& path, std::string_view bytes);
bool FileExists(const std::string& path);
bool DeleteFile(const std::string& path);
bool MoveFile(const std::string& from, const std::string& to);
bool MakeFolder(const std::string& path);
bool HasRoom(const std::string& folder, std::uintmax_t bytes);
std::vector<std::string> ListFiles(const std::string& folder, const std::string& ending = {}); // names, sorted

// A name from outside must be a plain file name: no separator, no "..", not empty.
bool IsPlainName(std::string_view name);
bool IsPlainPath(std::string_view path); // plain names with '/' between them, which cannot lead out of the folder

std::string ToBase64(std::string_view bytes);
std::string FromBase64(std::string_view text);

} // namespace engine
