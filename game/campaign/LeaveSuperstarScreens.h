#pragma once
class UIScreen;

// Back from a screen on the way to a campaign race is not to return into an upgrade that was made there.
void LeaveSuperstarScreens(UIScreen& screen);
