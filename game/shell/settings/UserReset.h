#pragma once
// Removes the player from this device, for a new start as somebody else. Refused while something of the old player has
// not reached the server yet: it would be lost.
#include "engine/core/Event.h"

class UserReset {
public:
    static inline engine::Event<bool&> OnAsked; // a listener with unsent data sets it to false
    static bool MayLeave();
    static void ShowWait(bool isOn); // until the server answers: the game would end in the middle of a race
    static void Ask();               // asks the player to confirm, then tells the server
    // Deletes the player's data here and ends the game. The next start is nextUser's, or a new player's.
    static void Leave(const std::string& nextUser = {});

private:
    static void Begin();
};
