#pragma once
// Goes on after a new player level was shown on the screen `toldOn`. False if that screen stays.
enum class eScreens : int;
bool GoOnAfterLevelUp(eScreens toldOn);
