/*
 * Reports a race from matchmaking and its start to its results and rewards. Before the race the
 * values come from the lobby's GamePlayDataManager and its list of matched racers; afterwards they
 * come from the AllVehicleManager that the caller passes in. Most of the events after a race go
 * through OfRace, which adds the values they have in common. They aren't all read-only:
 * Race_Action_Details extends the player's hit lists, and for a ranked race that wasn't won
 * WithLostTrophies writes into the caller's common record.
 */
#include "Situation.h"
#include "Values.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/campaign/CampaignManager.h"
#include "game/combat/Character.h"
#include "game/combat/VehicleHealth.h"
#include "game/combat/abilities/WeaponHandler.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/progression/CharacterManager.h"
#include "game/race/AllVehicleHelper.h"
#include "game/race/AllVehicleManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <algorithm>

using OzyX::AnalyticsHandler::EventType;

namespace {

// ---- The racers that were matched, the player first.

const std::vector<MatchedPlayersData>& GetRacers() {
    // The static empty list lets callers loop and check sizes without asking whether a match
    // exists. The result is a reference into the match data, so don't keep it beyond a change of
    // match.
    static const std::vector<MatchedPlayersData> none;
    const auto& match = GamePlayDataManager::Instance().m_matchMakingData;
    return match ? match->m_allPlayers : none;
}

std::string DescribeRacer(std::size_t place) {
    // Place 0 is the player and 1 the first opponent. A place beyond the list, or a racer without
    // a superstar, gives empty text, so callers may ask for more places than there are racers.
    const auto& racers = GetRacers();
    return place < racers.size() && racers[place].m_superStar ? Summary(*racers[place].m_superStar) : "";
}

std::string WriteAverage(int (*read)(const MySuperStar&)) {
    // Takes a plain function pointer, so the lambdas passed in can't capture anything. The sum is
    // a double to keep fractions: powers of 100 and 105 average 102.5, not 102. With no racers the
    // result is empty text, which also avoids dividing by zero.
    double sum = 0;
    for (const MatchedPlayersData& racer : GetRacers())
        if (racer.m_superStar) sum += read(*racer.m_superStar);
    return GetRacers().empty() ? "" : ToValue(sum / static_cast<double>(GetRacers().size()));
}

std::string WriteAveragePower() {
    return WriteAverage([](const MySuperStar& star) { return star.GetCurrentPower(); });
}

int CountOpponentsWithPass() {
    const auto& racers = GetRacers();
    // Counts everyone with a pass, then takes the player off again if the first racer has one:
    // three passes including the player's give 2. The check for an empty list must come before
    // front().
    const auto all = std::ranges::count(racers, true, &MatchedPlayersData::m_has_season_pass);
    return static_cast<int>(all) - (!racers.empty() && racers.front().m_has_season_pass);
}

// ---- A race that has ended.

const VehicleUpdater& HubOf(const AllVehicleManager& race) { return *race.m_playerVehicle->VEHICLE_UPDATER; }

bool IsRanked() { return GamePlayDataManager::Instance().m_selectedGameMode == GAME_MODE::eRANKED; }

// Giving up counts as the last place. Other races still hold the trophies of the last ranked one.
int FindTrophies(const AllVehicleManager& race) {
    // The table is keyed by finishing place. With 8 vehicles a player who quits is looked up at
    // place 8, whatever m_finalPosRank says. A place without an entry gives 0.
    if (!IsRanked()) return 0;
    const bool hasQuit = race.m_allVehicleHelper->GetRaceResult() == RACE_RESULTS::User_Quit;
    const int place = hasQuit ? static_cast<int>(race.m_allVehicles.size()) : HubOf(race).m_finalPosRank;
    const auto trophies = race.m_trophyDctn.find(place);
    return trophies == race.m_trophyDctn.end() ? 0 : trophies->second;
}

// Trophies lost in the race go into the caller's record, for the events that follow, or into a new one.
AnalyticsCommonData* WithLostTrophies(const AllVehicleManager& race, AnalyticsCommonData* given,
                                      AnalyticsCommonData& otherwise) {
    // A race that isn't ranked or was won passes the caller's record on unchanged, even if it is
    // null. Otherwise the result may point to the second record, so callers declare that one as a
    // local before LogEvent to keep it alive during the call.
    if (!IsRanked() || race.m_allVehicleHelper->GetRaceResult() == RACE_RESULTS::Won) return given;
    AnalyticsCommonData& data = given ? *given : otherwise;
    data.playerTrophy = FindTrophies(race);
    return &data;
}

std::string WriteResult(const AllVehicleManager& race) {
    return Parts(race.m_allVehicleHelper->GetRaceResult(), HubOf(race).m_totalRaceTime);
}

// Adds the values that all events at a race's end share.
std::vector<std::string> OfRace(const AllVehicleManager& race, std::vector<Param> own) {
    // The shared values go in front of the event's own, so an event that brings a number used here
    // has its entry after the shared one. Race_End does so for 1, to send the ids with the frame
    // rate. Keep this order when adding values.
    const auto add = [&own](const std::vector<Param>& more) { own.insert(own.begin(), more.begin(), more.end()); };
    add({{1, WriteRaceIds()},
         {2, WriteRace()},
         {3, DescribeRacer(0)},
         {4, WriteAveragePower()},
         {10, WriteResult(race)}});
    return Numbered(own);
}

std::string WriteWeapons(const Vehicle& player) {
    std::vector<std::string> weapons;
    // A character without a weapon handler leaves the list empty. Each weapon otherwise gives its
    // name, throws and hits, in that order.
    if (const auto& hand = player.m_playerCharacter->weaponHandler)
        for (const auto& [weapon, counts] : hand->m_weaponAnalyticsData)
            weapons.push_back(Parts(weapon, counts.m_weaponThrowCount, counts.m_weaponHitCount));
    return Joined(weapons);
}

std::string WriteCounts(const std::map<std::string, int>& counts) {
    std::vector<std::string> parts;
    for (const auto& [key, count] : counts) parts.push_back(Parts(key, count));
    return Joined(parts);
}

// How long each ability took to fill, each time: the first ability's alone, or those of all others.
std::string WriteFillTimes(const VehicleUpdater& player, bool isFirst) {
    std::vector<std::string> parts;
    // The first ability is the one at the start of the container, not the one that filled first.
    // Calling begin() here is valid because the loop body runs only when there is at least one
    // entry. With keys A, B and C, true selects A and false selects B and C.
    for (const auto& [key, times] : player.m_abilityFillTimerData)
        if ((key == player.m_abilityFillTimerData.begin()->first) == isFirst)
            parts.push_back(Parts(key, Joined(times)));
    return Joined(parts);
}

} // namespace

void AnalyticsHandlerHelper::Race_Match_Making(float a_cancelTime, AnalyticsCommonData* commonData) {
    const GamePlayDataManager& race = GamePlayDataManager::Instance();
    // Both pointers are followed below, so the race's description needs the type and the track; if
    // one is missing it is empty text. The other values don't depend on them.
    const bool isChosen = race.m_currentRaceType && race.m_currentTrackData;
    LogEvent(EventType::Race_Match_Making,
             Values(WriteLeagueAndSeason(),
                    isChosen ? Parts(race.m_currentRaceType->m_race_type, race.m_currentRaceType->m_race_mode,
                                     race.m_currentTrackData->track_loc_name)
                             : "",
                    DescribeRacer(0), WriteAveragePower(),
                    WriteAverage([](const MySuperStar& star) { return star.m_starLevel; }), CountOpponentsWithPass(),
                    m_matchMakingTime, a_cancelTime),
             commonData);
}

void AnalyticsHandlerHelper::Race_Start(AnalyticsCommonData* commonData) {
    const auto& type = GamePlayDataManager::Instance().m_currentRaceType;
    const auto& racers = GetRacers();
    // The matched list holds the player's superstar as it was sent for the match, and the summary
    // is made from the roster's entry with the same character id. If either step finds nothing,
    // the summary and the code stay empty but the event is still sent.
    const bool hasPlayer = !racers.empty() && racers.front().m_superStar;
    const auto own =
        hasPlayer ? CharacterManager::Instance().GetMySuperStar(racers.front().m_superStar->m_characterId) : nullptr;
    const std::string code = own ? own->m_item_code : "", race = WriteRace();
    const CampaignRaceData* campaignRace = GetCampaignRace();
    // Position 7 has three cases: the code with the energy cost in a campaign race, the code alone
    // in other races, and empty text if no race is set. GetCampaignRace returns null outside the
    // campaign, so its cost is read only in the first case.
    LogEvent(EventType::Race_Start,
             Numbered({{1, WriteRaceIds(true)},
                       {2, race},
                       {3, own ? Summary(*own) : ""},
                       {4, WriteAveragePower()},
                       {5, GetCurrentTime()},
                       {6, Parts(code, type ? type->m_normal_stamina_cost : 0)},
                       {7, campaignRace   ? Parts(code, campaignRace->m_energy_cost)
                           : race.empty() ? ""
                                          : code},
                       {8, Parts(code, CampaignManager::CampaignEnergy())},
                       {11, "Sink"}}),
             commonData);
}

void AnalyticsHandlerHelper::Race_End(AllVehicleManager& vehManager, AnalyticsCommonData* commonData) {
    const VehicleUpdater& player = HubOf(vehManager);
    const int pauses = vehManager.m_pauseClickCount;
    // The last value holds the pauses twice, as a yes or no and as a number: two pauses give true
    // and 2, none gives false and 0.
    LogEvent(EventType::Race_End,
             OfRace(vehManager, {{1, WriteRaceIds(true)},
                                 {5, GetCurrentTime()},
                                 {6, player.m_finalPosRank},
                                 {8, WriteWeapons(*vehManager.m_playerVehicle)},
                                 {9, Parts(player.m_nitrosePickedUpCount, player.m_nitroseUsedCount)},
                                 {11, Parts(player.m_didHitObstacle, pauses > 0, pauses)}}),
             commonData);
}

void AnalyticsHandlerHelper::Race_End_Details(AllVehicleManager& vehManager, AnalyticsCommonData* commonData) {
    const VehicleUpdater& player = HubOf(vehManager);
    const bool hasQuitRanked = IsRanked() && vehManager.m_allVehicleHelper->GetRaceResult() == RACE_RESULTS::User_Quit;
    // Must outlive the LogEvent call, because WithLostTrophies may return its address when the
    // caller gave no record.
    AnalyticsCommonData lost;
    LogEvent(EventType::Race_End_Details,
             OfRace(vehManager, {{5, WriteFillTimes(player, true)},
                                 {6, Parts(player.m_kickHitCount, player.m_punchHitCount)},
                                 {7, WriteCounts(player.m_playerAbilityPerformData)},
                                 {8, WriteCounts(player.m_playerAbilityDamageTakenData)},
                                 {9, Parts(player.m_healthPickUpCollectedCount, WriteFillTimes(player, false))},
                                 {11, hasQuitRanked ? "Sink" : ""}}),
             WithLostTrophies(vehManager, commonData, lost));
}

// Call it once a race: it adds the final counts to the player's lists.
void AnalyticsHandlerHelper::Race_Action_Details(AllVehicleManager& vehManager, AnalyticsCommonData* commonData) {
    VehicleUpdater& player = *vehManager.m_playerVehicle->VEHICLE_UPDATER;
    // The running counts are appended before the lists are joined, so the event ends with the
    // final numbers: a list of 2 and 5 with a count of 7 is sent as 2, 5 and 7. The kick lists
    // hold times and get no such entry.
    player.m_punchHitVariation.push_back(player.m_punchHitCount);
    player.m_punchTakenVariation.push_back(player.m_punchTakenCount);
    AnalyticsCommonData lost;
    LogEvent(EventType::Race_Action_Details,
             OfRace(vehManager, {{5, Joined(player.m_kickHitTime)},
                                 {6, Joined(player.m_punchHitVariation)},
                                 {7, Joined(player.m_kickTakenTime)},
                                 {8, Joined(player.m_punchTakenVariation)}}),
             WithLostTrophies(vehManager, commonData, lost));
}

void AnalyticsHandlerHelper::Race_End_Result_Details(AllVehicleManager& vehManager, AnalyticsCommonData* commonData) {
    const VehicleUpdater& player = HubOf(vehManager);
    const SceneClassDataParameters& rules = vehManager.m_sceneData->sceneDataParameter;
    // A loss keeps its sign, so -12 trophies are sent as "Loss" and -12. Zero counts as "Earn",
    // which also covers all races that aren't ranked.
    const int trophies = FindTrophies(vehManager);
    const bool isRespawning = rules.healthEmptyCondition == HEALTH_EMPTY_CONDITION::eRESPAWN;
    LogEvent(
        EventType::Race_End_Result_Details,
        OfRace(vehManager,
               {{5, Parts(player.m_damageDelt, player.m_damageTaken)},
                {6, Parts(vehManager.m_playerVehicle->m_playerHealth, player.m_totalHealthLost,
                          player.m_totalHealthGain, player.m_totalRespawnHealthGain, player.m_vehicleHealth->m_health)},
                {7, Parts(rules.extraTimeAfterCompletionRace, rules.timeToCompleteTheRace, player.m_totalRaceTime)},
                {8, Parts(trophies < 0 ? "Loss" : "Earn", trophies, player.m_currentMoney)},
                {9, Parts(isRespawning, player.m_respawnCount)},
                {11, Parts(player.m_wrongTurnCount, "List")}}),
        commonData);
}

void AnalyticsHandlerHelper::Opp_Superstar_Class(AllVehicleManager& vehManager, AnalyticsCommonData* commonData) {
    constexpr std::size_t MostOpponents = 7;
    std::vector<Param> opponents{{4, ""}}; // in place of the average power
    // Starts at 1 to skip the player. Opponents 1 to 7 take numbers 3 to 9, so the race's result
    // at 10 keeps its place; an eighth opponent would collide with it. Missing opponents become
    // empty text.
    for (std::size_t i = 1; i <= MostOpponents; ++i) opponents.emplace_back(i + 2, DescribeRacer(i));
    LogEvent(EventType::Opp_Superstar_Class, OfRace(vehManager, opponents), commonData);
}

void AnalyticsHandlerHelper::Race_End_Reward(AnalyticsCommonData* commonData) {
    LogEvent(EventType::Race_End_Reward, Numbered({{1, WriteRaceIds()}, {2, WriteRace()}, {11, "Source"}}), commonData);
}

void AnalyticsHandlerHelper::Race_End_Ftue(AnalyticsCommonData* commonData) {
    LogEvent(EventType::Race_End_Ftue, {}, commonData);
}

void AnalyticsHandlerHelper::Race_Quit(AnalyticsCommonData* commonData) {
    LogEvent(EventType::Race_Quit, {}, commonData);
}
