#pragma once
// What a race adds to a challenge.
#include "game/progression/ChallengeId.h"

#include <optional>

class InGameChallenges;
struct FetchSeasonStaticDataChallenge;

CHALLENGE_ID GetChallengeId(std::string_view stringId); // of an event_key

struct RaceGain {
    float amount = 0;
    bool completes = false; // whatever the target is
};
std::optional<RaceGain> CountRace(const InGameChallenges& race, const FetchSeasonStaticDataChallenge& task);
