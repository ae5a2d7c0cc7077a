#pragma once
// Where tests keep files: those that they bring, and a fresh folder for what they write.
#include "engine/storage/Files.h"

#include <string>

inline std::string TestFolder(const std::string& name) { return engine::GameFolder() + "tests/" + name; }

// An empty folder for the player's files, and the name of it. All tests write below the one that main
// makes for the run, never among a real player's files.
std::string FreshFolder();
