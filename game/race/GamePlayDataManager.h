#pragma once
// The race that is about to be run.
#include "game/leagues/MatchedPlayersData.h"

#include <vector>

class GamePlayDataManager {
public:
    static GamePlayDataManager& Instance() {
        static GamePlayDataManager instance;
        return instance;
    }

    struct {
        std::vector<MatchedPlayersData> m_allPlayers; // the player first
    } m_matchMakingData;
};
