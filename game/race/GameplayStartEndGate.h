#pragma once
// The start or finish gate; its finish board shows near the end of the race.
#include "engine/core/Object.h"

class GameplayStartEndGate : public engine::Component {
public:
    engine::Ref<engine::Object> m_finishBoard; // hidden at first
    void EnableFinishBoard();
};
