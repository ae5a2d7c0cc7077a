#pragma once
#include "RaceTypeData.h"

#include <memory>

// The race types of the catalogue, and the list of the mode screen that is open.
class RaceManager {
public:
    using RaceList = std::vector<std::shared_ptr<RaceTypeData>>;
    struct RaceSystem {
        RaceList m_rankedRace;
        RaceList m_unRankedRace;
    };

    static RaceManager& Instance();

    RaceSystem m_raceSystem;
    RaceList m_currentRaceList;
    bool IsAllProcessDone = false; // start-up waits for it

    void PopulateRaceData(const VaskRaceDetails::Data& file);
    // The unranked races for PVPUnRankedModesScreen, the ranked ones for all other names.
    const RaceList& GetCurrentAvailableRaces(std::string_view screenName);
    void SetCurrentRaceType(std::string_view id); // one of the current list, for the next race
    void SetLeagueTrails(bool value);             // the tutorial shows the league trials
};
