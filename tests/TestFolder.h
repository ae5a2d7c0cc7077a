#pragma once
// Folders for tests: their own data files, and a new folder for what they write.
#include "engine/storage/Files.h"

#include <string>

inline std::string TestFolder(const std::string& name) { return engine::GameFolder() + "tests/" + name; }

// Makes an empty folder for the player's files and returns its name. It is below the run's own folder, never among a
// real player's files.
std::string FreshFolder();
