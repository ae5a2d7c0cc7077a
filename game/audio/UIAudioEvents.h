/*
 * Gives the event paths of menus and result screens as plain strings with defaults, so an instance
 * starts with this set and may replace single paths.
 */
#pragma once
#include <string>

struct UIAudioEvents {
    std::string MainMenuMusic = "event:/Music Events/Music_Menu 2";
    std::string ButtonRaceStart = "event:/SFX Events - Menu/Button_RaceStart";
    std::string ButtonTapGeneric = "event:/SFX Events - Menu/Button_Generic";
    std::string ButtonTapBack = "event:/SFX Events - Menu/Button_Back";
    std::string CountTick = "event:/SFX Events - Menu/Count_Tick"; // parameter "Way": 0..1, how far the count is
    std::string RewardPop = "event:/SFX Events - Menu/Reward_Pop";
    std::string Upgrade = "event:/SFX Events - Menu/Upgrade";
    std::string Promotion = "event:/SFX Events - Menu/League_Promotion"; // its hit is heard after 1.12 s
    std::string Win_Screen = "event:/SFX Events - InGame/UI/Win_Screen";
    // The field and its path are spelled differently; a search for one does not find the other.
    std::string Loose_Screen = "event:/SFX Events - InGame/UI/Lose_Screen";
};
