#pragma once
// The player's statistics by race mode, a page for each.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Image;
class Label;
} // namespace engine

class RaceModeSign;

class PlayerProfileRacemodeSection : public engine::Component {
public:
    engine::Ref<engine::Label> m_title;
    engine::Ref<RaceModeSign> m_sign;
    engine::Ref<engine::Image> m_picture;
    engine::Ref<engine::Object> m_rows; // copies of the first row
    FIELDS(m_title, m_sign, m_picture, m_rows)
    HANDLERS(OnNextClick, OnPreviousClick)

    void SetValues(int a_count); // the page to show, from 0
    void OnNextClick();
    void OnPreviousClick();

    void OnEnable() override;

private:
    void Turn(const char* button, int step);
    int m_currentCount = 0;
};
