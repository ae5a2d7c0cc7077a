#pragma once
// A drag on its object turns the menus' stage, which turns back when released; a tap makes the superstar react. Its
// layout is "Prefabs/StageGround".
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

class StageTurner : public engine::Component {
public:
    FIELDS()
    HANDLERS(OnPointerDown, OnPointerUp)
    void OnPointerDown();
    void OnPointerUp();
    void OnDisable() override;
    void OnFrame() override;

private:
    bool m_isPointerDown = false;
    float m_firstPos = 0, m_lastPos = 0; // of the pointer
};
