#pragma once
// What the buttons of race chests do, in the menus and in the popup. What comes out is shown by LootCaseOpenScreen.
#include <functional>

class Chest;

// Opens a granted one first, else does what the chest's state allows. False when the player can only wait.
bool PressChest(Chest& chest, std::function<void()> onRefused = {});
void OpenForGems(const Chest& chest, std::function<void()> onRefused);
