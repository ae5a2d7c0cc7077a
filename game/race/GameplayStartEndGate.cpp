#include "GameplayStartEndGate.h"

void GameplayStartEndGate::EnableFinishBoard() { m_finishBoard->SetActive(true); }
