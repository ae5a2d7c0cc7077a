#pragma once
// Presents a newly unlocked race mode of the list that opened this screen.
#include "game/shell/screens/UIScreen.h"

#include "engine/graphics/Picture.h"

namespace engine {
class Image;
class Label;
} // namespace engine

class RaceModeSign;

class UINewRacemodeUnlock : public UIScreen {
public:
    engine::Ref<engine::Image> m_raceModeImg;
    engine::Ref<RaceModeSign> m_raceModeSmallImg;
    engine::Ref<engine::Label> m_raceModeNameText, m_raceModeRule;
    MORE_FIELDS(UIScreen, m_raceModeImg, m_raceModeSmallImg, m_raceModeNameText, m_raceModeRule)
    MORE_HANDLERS(UIScreen, OnContinueClicked)

    void OnContinueClicked(); // back to the list
    void OnEnable() override;
};
