#include "engine/storage/Files.h"

#include <cstdlib>

namespace engine {

// A package may put the game's files elsewhere than where it was built.
std::string GameFolder() {
    const char* moved = std::getenv("GRINDLAP_FOLDER");
    std::string folder = moved ? moved : GAME_FOLDER;
    if (folder.empty() || folder.back() != '/') folder += '/';
    return folder;
}

} // namespace engine
