#pragma once
// Records in the game's own files. Without them the game is broken: a file that is missing or faulty throws.
#include "engine/core/Json.h"
#include "engine/storage/Files.h"

#include <stdexcept>

namespace engine {

template <class T>
T ReadGameFile(const std::string& path) { // "content/season.json"
    const std::string file = GameFolder() + path;
    std::string fault;
    auto record = FromJson<T>(ReadFile(file), &fault);
    if (!record) throw std::runtime_error(path + ": " + (FileExists(file) ? fault : "there is no such file"));
    return *std::move(record);
}

} // namespace engine
