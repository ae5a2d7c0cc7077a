#include "WaitTexts.h"

#include "LocalizationUtility.h"
#include "engine/text/Text.h"

#include <algorithm>

using namespace engine;

std::string DayLetter() { return LocalizationUtility::GetTermValue("TIME_DAY"); }

std::string WriteCountdown(TimeSpan remaining) {
    const int hours = remaining.Hours(), minutes = remaining.Minutes(), seconds = remaining.Seconds();
    if (remaining <= TimeSpan()) return "0s";
    if (hours) return Format("{0:D2}h {1:D2}m {2:D2}s", {hours, minutes, seconds});
    return minutes ? Format("{0:D2}m {1:D2}s", {minutes, seconds}) : Format("{0:D2}s", {seconds});
}

std::string WriteTimeLeft(TimeSpan left) {
    left = std::max(left, TimeSpan());
    return Format("{0}{4} {1}h {2:D2}m {3:D2}s",
                  {left.Days(), left.Hours(), left.Minutes(), left.Seconds(), DayLetter()});
}

std::string WriteWait(TimeSpan time) {
    if (time.Hours() > 0) return Format("{0:00}h:{1:00}m", {time.Hours(), time.Minutes()});
    if (time.Minutes() > 0) return Format("{0:00}m:{1:00}s", {time.Minutes(), time.Seconds()});
    return Format("{0:00}s", {std::max(0, time.Seconds())});
}
