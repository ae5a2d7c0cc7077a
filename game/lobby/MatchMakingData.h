#pragma once
// The racers of the next race, the player first.
#include "MatchedPlayersData.h"

#include <vector>

namespace JsonMatchMakingApi {
struct MatchData;
}

class MatchMakingData {
public:
    // Racers whose superstar is not in the roster are left out; without the player's there is no match.
    void PoupulateData(const std::vector<JsonMatchMakingApi::MatchData>& racers);
    int GetAiDifficulty() const;

    std::vector<MatchedPlayersData> m_allPlayers;
};
