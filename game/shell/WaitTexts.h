#pragma once
// Texts for the time that something still takes. See also Utilities.
#include "engine/core/DateTime.h"

std::string DayLetter();                                // "d", in the player's language
std::string WriteCountdown(engine::TimeSpan remaining); // "01h 20m 05s": without leading zero parts
std::string WriteTimeLeft(engine::TimeSpan left);       // "1d 2h 03m 04s": always all parts
std::string WriteWait(engine::TimeSpan time);           // "02h:05m": the two largest parts
