#include "GameUtility.h"

#include "engine/core/DateTime.h"
#include "engine/input/Input.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Tween.h"
#include "engine/text/Text.h"

#include <array>

using namespace engine;

std::string GameUtility::GetTextInInterantionalNumberSystem(std::int64_t value) {
    std::string text = std::to_string(value);
    const std::size_t first = value < 0 ? 1 : 0;
    for (std::size_t at = text.size(); at > first + 3;) text.insert(at -= 3, 1, ',');
    return text;
}

std::string GameUtility::FormatLongNumber(std::int64_t value) {
    static constexpr std::array suffixes = {"", "k", "M", "B", "T"};
    if (value < 0) return "-" + FormatLongNumber(-value);
    std::int64_t unit = 1;
    std::size_t index = 0;
    while (value / unit >= 1000) unit *= 1000, ++index;
    const std::string text = Number(static_cast<double>(value) / static_cast<double>(unit), value % unit ? "0.0" : "0");
    return text + (index < suffixes.size() ? suffixes[index] : "");
}

std::string GameUtility::GetFormattedTime(int seconds) {
    const int days = seconds / 86400, hours = seconds / 3600 % 24, minutes = seconds / 60 % 60;
    if (days > 0) return Format("{0:00}:{1:00}:{2:00}:{3:00}", {days, hours, minutes, seconds % 60});
    if (hours > 0) return Format("{0:00}:{1:00}:{2:00}", {hours, minutes, seconds % 60});
    return Format("{0:00}:{1:00}", {minutes, seconds % 60});
}

int GameUtility::CurrentEpochTime() { return static_cast<int>(DateTime::UtcNow().ToUnixSeconds()); }

std::string GameUtility::GetEscapeSequenceFormattedText(const std::string& text) { return Replace(text, "\\n", "\n"); }

bool GameUtility::IsPointerOverUiElement() {
    const auto& touches = Input::Get().GetTouches();
    return !touches.empty() && touches.front().phase == Touch::Phase::Began &&
           Input::Get().IsOverInterface(touches.front().finger);
}

void GameUtility::ScoreIncrementor(Label& aText, int aFrom, int aTo, float aTime, bool aIsCommaSeperated,
                                   const std::string& aPrefix) {
    const auto show = [&aText, aIsCommaSeperated, aPrefix](int value) {
        aText.SetText(aPrefix +
                      (aIsCommaSeperated ? GetTextInInterantionalNumberSystem(value) : std::to_string(value)));
    };
    // The tween runs from 0 to 1: a float cannot hold every large whole number.
    Tween::Number(aText.GetObject(), 0, 1, aTime,
                  [show, aFrom, aTo](float part) {
                      show(part < 1 ? static_cast<int>(aFrom + (static_cast<double>(aTo) - aFrom) * part) : aTo);
                  },
                  {.ease = Ease::OutQuad});
}
