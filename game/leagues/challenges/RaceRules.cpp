/*
 * Decides what one finished race is worth to one challenge. CountRace turns the challenge's
 * event_key into a kind, and for a kind tied to a race mode it checks the mode and goes on with
 * the kind for any mode. One switch then picks the facts that matter and returns a gain. An empty
 * result means that the race does not meet the challenge's condition, which differs from a gain of
 * 0. Nothing is stored here, so the caller has to apply the gain.
 */
#include "RaceRules.h"

#include "InGameChallenges.h"
#include "engine/text/Text.h"
#include "game/records/SeasonData.h"

#include <algorithm>

using namespace engine;
using Kind = CHALLENGE_ID;
using Task = FetchSeasonStaticDataChallenge;

CHALLENGE_ID GetChallengeId(std::string_view stringId) {
    // The service misspells these two.
    if (stringId == "ESTROY_X_NUMBER_OF_OBSTACLES_IN_SINGLE_RACE")
        return Kind::DESTROY_X_NUMBER_OF_OBSTACLES_IN_SINGLE_RACE;
    if (stringId == "PERFORM_ABILITY_UPGRADE_X_TIMES:") return Kind::PERFORM_ABILITY_UPGRADE_X_TIMES;
    // The match is exact, including case. The two kinds handled above are skipped, so only the
    // service's own spelling finds them, and unknown text gives NONE.
    for (const auto& [name, number] : NamesOf<Kind>()) {
        const auto kind = static_cast<Kind>(number);
        const bool isMisspelt =
            kind == Kind::DESTROY_X_NUMBER_OF_OBSTACLES_IN_SINGLE_RACE || kind == Kind::PERFORM_ABILITY_UPGRADE_X_TIMES;
        if (name == stringId && !isMisspelt) return kind;
    }
    return Kind::NONE;
}

namespace {

// `kind` counts as `anyMode` does, but only in the race mode that the challenge names.
struct ModeRule {
    // A challenge comes in with `kind`, and the switch in CountRace sees only `anyMode`. A new row
    // therefore needs a case for its `anyMode`.
    Kind kind, anyMode;
    // Points to the field that holds the mode, since it varies: where y_value already holds a
    // place, a pickup type or a class, the mode is in z_value.
    std::string Task::* mode;
};
constexpr ModeRule ModeRules[] = {
    {Kind::COMPLETE_X_RACES_IN_TOP_Y_PLACES_IN_Z_MODE, Kind::COMPLETE_X_RACES_IN_TOP_Y_PLACES_IN_ANY_MODE,
     &Task::z_value},
    {Kind::RIDE_X_KM_IN_Y_MODE, Kind::RIDE_X_KM_IN_ANY_MODE, &Task::y_value},
    {Kind::EXECUTE_ANY_ABILITY_X_TIMES_IN_Y_MODE, Kind::EXECUTE_ANY_ABILITY_X_TIMES_IN_ANY_MODE, &Task::y_value},
    {Kind::FINISH_X_RACES_WITHOUT_HITTING_A_SINGLE_OBSTACLE_IN_Y_MODE,
     Kind::FINISH_X_RACES_WITHOUT_HITTING_A_SINGLE_OBSTACLE_IN_ANY_MODE, &Task::y_value},
    {Kind::USE_TURBO_X_TIMES_IN_Y_MODE, Kind::USE_TURBO_X_TIMES, &Task::y_value},
    {Kind::DESTROY_X_NUMBER_OF_OBSTACLES_IN_Y_MODE, Kind::DESTROY_X_NUMBER_OF_OBSTACLES_IN_ANY_MODE, &Task::y_value},
    {Kind::WIN_X_RACES_IN_A_ROW_IN_Y_MODE, Kind::WIN_X_RACES_IN_A_ROW, &Task::y_value},
    {Kind::DEAL_X_AMOUNT_OF_DAMAGE_IN_SINGLE_RACE_IN_Y_MODE, Kind::DEAL_X_AMOUNT_OF_DAMAGE_IN_SINGLE_RACE_IN_ANY_MODE,
     &Task::y_value},
    {Kind::DEAL_X_AMOUNT_OF_DAMAGE_IN_Y_MODE, Kind::DEAL_X_AMOUNT_OF_DAMAGE_IN_ANY_MODE, &Task::y_value},
    {Kind::PICK_UP_X_ITEMS_OF_Y_TYPE_IN_Z_MODE, Kind::PICK_UP_X_ITEMS_OF_Y_TYPE_IN_ANY_MODE, &Task::z_value},
    {Kind::KO_OPPONENTS_X_TIME_IN_Y_MODE, Kind::KO_OPPONENTS_X_TIME_IN_ANY_MODE, &Task::y_value},
    {Kind::KO_Y_SUPERSTAR_X_TIME_IN_Z_MODE, Kind::KO_Y_SUPERSTAR_X_TIME_IN_ANY_MODE, &Task::z_value}};

} // namespace

std::optional<RaceGain> CountRace(const InGameChallenges& race, const Task& task) {
    using Fact = GAME_CHALLENGES;
    // The race is const and some facts may be missing, so this looks a key up without creating it
    // and gives empty text for a missing one.
    const auto read = [&race](Fact fact) -> std::string {
        const auto found = race.m_InGameChallengeDictionary.find(fact);
        return found == race.m_InGameChallengeDictionary.end() ? "" : found->second;
    };
    const auto count = [&read](Fact fact) { return ParseFloat(read(fact)); };
    // An unmet condition gives an empty result, while a met one gives a gain even if the amount is
    // 0.
    const auto add = [](float amount, bool isMet = true) {
        return isMet ? std::optional(RaceGain{amount}) : std::nullopt;
    };
    // The amount stays 0 because the flag alone finishes the challenge.
    const auto complete = [](bool isMet) { return isMet ? std::optional(RaceGain{0, true}) : std::nullopt; };
    // Yields zero counts for a class that was not hit, so the cases below need no test of their
    // own.
    const auto victims = [&race, &task] {
        const auto found = race.characterClassChallengeData.find(InGameChallenges::GetSuperStar(task.y_value));
        return found == race.characterClassChallengeData.end() ? CharacterClassChallengeData{} : found->second;
    };
    const auto isMine = [&race](const std::string& type) {
        return InGameChallenges::GetSuperStar(type) == race.GetMyCharacterClass();
    };

    Kind kind = GetChallengeId(task.event_key);
    const std::string mode = read(Fact::eMode);
    if (const auto* rule = std::ranges::find(ModeRules, kind, &ModeRule::kind); rule != std::end(ModeRules)) {
        // A challenge for "vaultrun" gets nothing from a "fastestlap" race, nor from a campaign
        // race, whose mode is empty.
        if (mode != task.*rule->mode) return {};
        // From here the challenge counts as its version for any mode, so RIDE_X_KM_IN_Y_MODE uses
        // the case of RIDE_X_KM_IN_ANY_MODE.
        kind = rule->anyMode;
    }
    const float target = ParseFloat(task.x_value), hits = count(Fact::eObstacleHit),
                damage = count(Fact::eOpponentDamage), abilities = count(Fact::eAbilities);
    const int place = ParseInt(read(Fact::eRank));
    switch (kind) {
    case Kind::COMPLETE_X_RACES_IN_TOP_Y_PLACES_IN_ANY_MODE:
        // Completion is 1, or 0 for a player who quit, so quitting adds nothing even if the place
        // is within the limit.
        return add(count(Fact::eRaceCompletion), place <= ParseInt(task.y_value));
    case Kind::RIDE_X_KM_IN_ANY_MODE: return add(count(Fact::eDistanceTravelled));
    // The target has to be reached within one race: with a target of 5, four abilities give no
    // gain and six give a gain of 6.
    case Kind::EXECUTE_ANY_ABILITY_X_TIMES_IN_SINGLE_RACE: return add(abilities, abilities >= target);
    case Kind::EXECUTE_ANY_ABILITY_X_TIMES_IN_ANY_MODE: return add(abilities);
    case Kind::FINISH_X_RACES_WITHOUT_HITTING_A_SINGLE_OBSTACLE_IN_ANY_MODE:
        return add(count(Fact::eRaceCompletion), hits == 0);
    case Kind::USE_TURBO_X_TIMES: return add(count(Fact::eTurbo));
    case Kind::USE_TURBO_X_SECONDS_IN_ANY_MODE: return add(count(Fact::eTurboInSeconds));
    case Kind::DESTROY_X_NUMBER_OF_OBSTACLES_IN_SINGLE_RACE: return add(hits, hits == target);
    case Kind::DESTROY_X_NUMBER_OF_OBSTACLES_IN_A_SEASON: return add(hits, hits != 0);
    case Kind::DESTROY_X_NUMBER_OF_OBSTACLES_IN_ANY_MODE: return add(hits);
    case Kind::WIN_X_RACES_IN_A_ROW: return add(place <= 3 ? 1 : 0);
    case Kind::DEAL_X_AMOUNT_OF_DAMAGE_IN_SINGLE_RACE_IN_ANY_MODE: return add(damage, damage >= target);
    case Kind::DEAL_X_AMOUNT_OF_DAMAGE_IN_ANY_MODE: return add(damage);
    case Kind::PICK_UP_X_ITEMS: return add(static_cast<float>(race.GetTotalPickups()));
    case Kind::PICK_UP_X_ITEMS_OF_Y_TYPE_IN_ANY_MODE: return add(static_cast<float>(race.GetPickupVal(task.y_value)));
    case Kind::WIN_ANY_RACE_WITH_Y_SUPERSTAR: return complete(place == 1 && isMine(task.y_value));
    case Kind::WIN_ANY_RACE_WITH_ANY_SUPERSTAR: return complete(place == 1);
    // This kind has no row in ModeRules, so it compares the mode itself; the superstar's class is
    // in z_value here.
    case Kind::WIN_Y_MODE_WITH_Z_SUPERSTAR: return complete(place == 1 && mode == task.y_value && isMine(task.z_value));
    case Kind::USE_WEAPON_IN_ANY_MODE: return add(count(Fact::eWeaponUsed), count(Fact::eWeaponUsed) > 0);
    case Kind::KO_OPPONENTS_X_TIME_IN_ANY_MODE: return add(count(Fact::eOpponetKnockOut));
    case Kind::WIN_X_AMOUNT_OF_MONEY_IN_VAULT_RUN:
        return add(count(Fact::eMoney), mode == InGameChallenges::GetRaceModeString(RACE_MODE::eVAULT_RUN));
    // Adds 1 for the race, however many ability hits that class took.
    case Kind::PERFORM_SPECIAL_MOVE_ON_Y_SUPERSTAR: return add(1, victims().abilityReceived > 0);
    case Kind::KO_Y_SUPERSTAR_X_TIME_IN_ANY_MODE: return add(count(Fact::eOpponetKnockOut), victims().myKO_number > 0);
    case Kind::KNOCK_DOWN_OPPONENTS_X_TIME_IN_ANY_MODE: return add(static_cast<float>(race.opponentKnockDown));
    // Here x_value is the star level that the superstar must have, not an amount to reach, so the
    // race completes the challenge outright.
    case Kind::WIN_ANY_RACE_WITH_X_STAR_SUPERSTAR: return complete(race.characterStarNumber == ParseInt(task.x_value));
    // Kinds that a race cannot advance, and NONE for an unknown event_key, end here without a
    // gain.
    default: return {};
    }
}
