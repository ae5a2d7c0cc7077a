#pragma once
// From a new level to what comes next, once. False when the screen on which it was told stays.
enum class eScreens : int;
bool GoOnAfterLevelUp(eScreens toldOn);
