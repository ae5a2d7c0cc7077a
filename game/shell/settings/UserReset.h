#pragma once
// Gives the player up on this device, for a new start as somebody else. What is still on its way to the server would be
// lost with the old player: until it has arrived, there is no reset.
#include "engine/core/Event.h"

class UserReset {
public:
    static inline engine::Event<bool&> OnAsked; // whoever keeps such things sets it to false
    static void Ask();                          // the player first, then the server

private:
    static void Begin();
    static void Finish();
};
