#pragma once
// A ranked race that the player wins, by calls to the server alone.
#include "game/backend/OzyXManager.h"
#include "game/records/EndRace.h"
#include "game/records/JsonMatchMakingApi.h"
#include "game/records/StartRace.h"

struct RankedRace {
    std::string match; // id, set when the race has started
    EndRaceRankList result;
    bool hasFailed = false;
    bool IsDecided() const { return hasFailed || !match.empty(); }

    // The object must outlive the replies.
    void Start(const std::string& superstar) {
        const auto fail = [this](int) { hasFailed = true; };
        const auto run = [this, fail](const JsonMatchMakingApi::JsonMatchMakingData& found) {
            RaceStartUserList rivals;
            for (const auto& racer : found.data) {
                result.users.push_back({racer.id, static_cast<int>(result.users.size()) + 1, 60});
                if (result.users.size() > 1) rivals.users.push_back(racer.id);
            }
            OzyXManager::instance->StartRace([this](const StartRace& start) { match = start.data.match_id; }, fail,
                                             Type, rivals);
        };
        const auto search = [run, fail] { OzyXManager::instance->MatchmakingAPI(run, fail, Type, 1); };
        OzyXManager::instance->CharacterSelection(search, fail, superstar);
    }

private:
    static constexpr const char* Type = "RANKED_RACING_BRAWL";
};
