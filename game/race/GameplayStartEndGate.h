#pragma once
// The start or finish gate; its finish board shows near the end of the race.
#include "engine/core/Object.h"

class GameplayStartEndGate : public engine::Component {
public:
    engine::Maybe<engine::Object> m_finishBoard;
    void Init();
    void EnableFinishBoard();
};
