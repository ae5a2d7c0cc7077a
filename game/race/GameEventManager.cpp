#include "GameEventManager.h"

GameEventManager& GameEventManager::Instance() {
    static GameEventManager instance;
    return instance;
}

void GameEventManager::OnPlayerFinishedRace() {
    PlayerGameOver.Raise();
    PlayerFinishedRace.Raise();
}

void GameEventManager::OnPlayerEliminated() {
    PlayerGameOver.Raise();
    PlayerEliminated.Raise();
}
