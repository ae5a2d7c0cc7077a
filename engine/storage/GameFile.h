#pragma once
// Records in the game's own files: "content/season.json". A key that the record does not know is a fault.
#include "engine/core/Json.h"
#include "engine/storage/Files.h"

#include <stdexcept>

namespace engine {

// For files that the game can do without: none, and the reason in `fault`.
template <class T>
std::optional<T> TryGameFile(const std::string& path, std::string& fault) {
    const std::string file = GameFolder() + path;
    auto record = FromJson<T>(ReadFile(file), &fault, UnknownKeys::Refuse);
    if (!record) fault = path + ": " + (FileExists(file) ? fault : "there is no such file");
    return record;
}

// For files that the game needs: throws.
template <class T>
T ReadGameFile(const std::string& path) {
    std::string fault;
    auto record = TryGameFile<T>(path, fault);
    if (!record) throw std::runtime_error(fault);
    return *std::move(record);
}

} // namespace engine
