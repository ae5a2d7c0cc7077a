#pragma once
// Tells beside a locked race mode what unlocks it. Each list of modes has one.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Label;
class Rect;
} // namespace engine

class RaceModeSign;
enum class RACE_MODE : int;

class RaceModeUnlockPopup : public engine::Component {
public:
    engine::Ref<engine::Rect> m_MovableParent;
    engine::Ref<engine::Object> m_GoButton, m_leftArrow, m_rightArrow;
    engine::Ref<RaceModeSign> m_RaceModeLogo;
    engine::Ref<engine::Label> m_RaceModeName, m_RequiredThrophies;
    FIELDS(m_MovableParent, m_GoButton, m_leftArrow, m_rightArrow, m_RaceModeLogo, m_RaceModeName, m_RequiredThrophies)
    HANDLERS(OnClickGoButton, Close)

    void ShowBeside(const engine::Rect& card, RACE_MODE mode, const std::string& required);
    void SetRaceModeLogo(RACE_MODE mode);
    void SetRequiredTrophies(const std::string& text);
    std::string CheckClikedSide(); // the clicked half of the screen, "L" or "R"; shows its arrow
    void OnClickGoButton();        // to the ranked races
    void Close();

    void OnEnable() override;
};
