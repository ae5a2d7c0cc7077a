#pragma once
// What the buttons of race chests do, in the menus and in the popup. What comes out is shown by LootCaseOpenScreen.
#include <functional>

class Chest;

// Opens a granted one first, else does what the chest's state allows. False when the player can only wait. `onSettled`
// comes when the button can be pressed again.
bool PressChest(Chest& chest, std::function<void()> onSettled = {});
void OpenForGems(const Chest& chest, std::function<void()> onSettled);
