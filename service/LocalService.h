#pragma once
#include "Service.h"

struct DamagedGame {
    std::string file;        // where it is kept
    bool isSalvaged = false; // the player goes on with what could be read of it
};

// Points the game to its backend: the address given, else the one in the settings, else a service that runs inside the
// game for as long as the result lives. Throws when that cannot use the player's files. A damaged saved game is set
// aside: see `damaged`.
std::unique_ptr<service::Service> ConnectBackend(std::string address, DamagedGame* damaged = nullptr);

// The key with which the stand-in for a store signs its receipts, so that the service accepts them. Empty where the
// game plays on another server, which accepts none.
const std::string& LocalStoreKey();
