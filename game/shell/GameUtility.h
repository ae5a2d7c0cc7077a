#pragma once
// Numbers and times for labels, and labels that count up.
#include <cstdint>
#include <string>

namespace engine {
class Label;
}

class GameUtility {
public:
    static std::string GetTextInInterantionalNumberSystem(std::int64_t value); // 1,234,567
    static std::string FormatLongNumber(std::int64_t value);                   // 1.2k, 2.5M
    static std::string GetFormattedTime(int seconds);                          // 01:02:03:04, days first
    static int CurrentEpochTime();
    static std::string GetEscapeSequenceFormattedText(const std::string& text); // "\n" becomes a line break
    static bool IsPointerOverUiElement(); // a touch that has just begun on the interface
    static void ScoreIncrementor(engine::Label& aText, int aFrom, int aTo, float aTime, bool aIsCommaSeperated,
                                 const std::string& aPrefix = {});
};
