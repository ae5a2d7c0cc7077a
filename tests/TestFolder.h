#pragma once
// Where tests keep files: those that they bring, and a fresh folder for what they write.
#include "engine/storage/Files.h"

#include <string>

inline std::string TestFolder(const std::string& name) { return engine::GameFolder() + "tests/" + name; }
