// Apart from the other files, so that the server alone needs no SDL.
#include "Files.h"

#include "engine/core/Log.h"
#include "engine/platform/Device.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>

#include <filesystem>
#include <memory>

namespace engine {

namespace {

std::string& ChosenDataFolder() {
    static std::string folder;
    return folder;
}

std::string UserFolder() {
    const AppInfo app;
    const std::unique_ptr<char, void (*)(void*)> folder(SDL_GetPrefPath(app.company.c_str(), app.name.c_str()),
                                                        SDL_free);
    if (folder) return folder.get();
    LogWarning("There is no folder for the player's files; they go to the temporary one.");
    return (std::filesystem::temp_directory_path() / app.name).string();
}

} // namespace

std::string DataFolder() {
    if (ChosenDataFolder().empty()) SetDataFolder(UserFolder());
    return ChosenDataFolder();
}

void SetDataFolder(const std::string& folder) {
    ChosenDataFolder() = folder;
    if (!folder.ends_with('/')) ChosenDataFolder() += '/';
}

} // namespace engine
