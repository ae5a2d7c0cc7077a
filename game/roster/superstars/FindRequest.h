#pragma once
// What the player is missing, for the popup that tells where to get it (economy/FindPopup).
#include "game/shell/eStoreTabs.h"

#include <string>

struct FindRequest {
    std::string item{};                     // a currency, or a superstar's id
    eStoreTabs storeTab = eStoreTabs::None; // the tab that sells it
};
void ShowFindPopup(const FindRequest& request);
