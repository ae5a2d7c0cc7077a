#pragma once
#include "engine/storage/Cipher.h"

// The id by which other players are known: whoever knows the real one can log in with it.
inline std::string PublicId(const std::string& user) { return engine::Fingerprint(user).substr(0, 16); }
