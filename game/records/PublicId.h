#pragma once
#include "engine/storage/Cipher.h"

// Other players are known by this name only: who knows the id itself can log in with it.
inline std::string PublicId(const std::string& user) { return engine::Fingerprint(user).substr(0, 16); }
