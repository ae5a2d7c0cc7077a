#pragma once
// Gives the player up on this device, for a new start as somebody else. What is still on its way to the server would be
// lost with the old player: until it has arrived, there is no reset.
#include "engine/core/Event.h"

class UserReset {
public:
    static inline engine::Event<bool&> OnAsked; // whoever keeps such things sets it to false
    static bool MayLeave();
    static void Ask(); // the player first, then the server
    // Forgets who plays here, and ends the game. The next start is that player's, or a new one's.
    static void Leave(const std::string& nextUser = {});

private:
    static void Begin();
};
