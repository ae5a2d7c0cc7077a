#pragma once
// How long something still takes, in the ways of the game's several counters. See also Utilities.
#include "engine/core/DateTime.h"

std::string DayLetter();                                // "d", in the player's language
std::string WriteCountdown(engine::TimeSpan remaining); // "01h 20m 05s": no more parts than it takes
std::string WriteTimeLeft(engine::TimeSpan left);       // "1d 2h 03m 04s": always all of them
std::string WriteWait(engine::TimeSpan time);           // "02h:05m": its two largest parts
