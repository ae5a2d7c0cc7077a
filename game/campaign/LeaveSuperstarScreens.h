#pragma once
class UIScreen;

// Clears the history after an upgrade on the way to a campaign race: the back key must not return into it.
void LeaveSuperstarScreens(UIScreen& screen);
