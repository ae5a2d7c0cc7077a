#include "GameplayStartEndGate.h"

void GameplayStartEndGate::Init() {
    if (m_finishBoard) m_finishBoard->SetActive(false);
}

void GameplayStartEndGate::EnableFinishBoard() {
    if (m_finishBoard) m_finishBoard->SetActive(true);
}
