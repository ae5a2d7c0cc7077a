/*
 * Stages chosen moments of a race and saves pictures of each, then quits the application. OnStart
 * does nothing unless the "moments" option is given; otherwise it starts Run, which waits for the
 * race to be under way and goes through the list in order. For each name Show picks an opponent
 * and looks in the Moments table first, then among the visual effects. Most entries raise the
 * events that a real hit, fall or jump would concern, on the live vehicles of the race.
 */
#include "RaceMoments.h"

#include "MoveTrial.h"
#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/platform/Application.h"
#include "engine/text/Text.h"
#include "game/combat/Character.h"
#include "game/combat/RPGStats.h"
#include "game/combat/VehicleHealth.h"
#include "game/presentation/effects/VFXManager.h"
#include "game/presentation/feedback/PlayerFeedback.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/GameEventManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleBoost.h"
#include "game/vehicles/VehicleEventManager.h"
#include "game/vehicles/VehicleUpdater.h"

#include <map>

using namespace engine;

REGISTER_COMPONENT(RaceMoments)

namespace {

// With the default of 12 shots, a moment is filmed for about 1.2 seconds.
constexpr double PictureSeconds = 0.1;
constexpr float Near = 7; // metres; with no opponent that near, the player stands in

// Only raises the event, with health as a part of 1, and stores no health itself. Fall and
// FallOther call the SetHealth of m_vehicleHealth instead.
void SetHealth(Vehicle& bike, float part) {
    bike.VEHICLE_UPDATER->m_vehicleHealth->ActionHealthChangeNormalized.Raise(part);
}

// Fills in just the two characters and the damage; the other stats keep their defaults. It returns
// a copy, so an entry can set isCriticalHit before raising it.
RPGStats MakeHit(Vehicle& dealer, Vehicle& receiver) {
    RPGStats hit;
    hit.dealerPlayer = dealer.m_playerCharacter;
    hit.recieverPlayer = receiver.m_playerCharacter;
    hit.finalHealthDamage = 14;
    return hit;
}

using Moment = void (*)(Vehicle& player, Vehicle& opponent);
// The opponent may be the player's own bike, when Show finds none near. Names ending in 1 to 3
// pass the indices 0 to 2 to TryMove, and the "Taken" entries swap the two bikes. The lambdas
// capture nothing, as they must to convert to plain function pointers.
const std::map<std::string, Moment, std::less<>> Moments{
    {"HealthLost", [](Vehicle& player, Vehicle&) { SetHealth(player, 0.6f); }},
    {"HealthGained", [](Vehicle& player, Vehicle&) { SetHealth(player, 1); }},
    {"HealthCritical", [](Vehicle& player, Vehicle&) { SetHealth(player, 0.2f); }},
    {"MoneyLost",
     [](Vehicle& player, Vehicle&) { player.VEHICLE_UPDATER->m_vehicleHealth->ActionMoneyChange.Raise(100, 350); }},
    {"MoneyGained",
     [](Vehicle& player, Vehicle&) { player.VEHICLE_UPDATER->m_vehicleHealth->ActionMoneyChange.Raise(350, 100); }},
    {"HitDealt",
     [](Vehicle& player, Vehicle& opponent) {
         player.m_playerCharacter->DealerStatsUpdate.Raise(MakeHit(player, opponent));
     }},
    {"CriticalDealt",
     [](Vehicle& player, Vehicle& opponent) {
         RPGStats hit = MakeHit(player, opponent);
         hit.isCriticalHit = true;
         player.m_playerCharacter->DealerStatsUpdate.Raise(hit);
     }},
    {"CriticalTaken",
     [](Vehicle& player, Vehicle& opponent) {
         // The roles are swapped, but the event is still raised on the player's character, now as
         // the receiver.
         RPGStats hit = MakeHit(opponent, player);
         hit.isCriticalHit = true;
         player.m_playerCharacter->RecieverStatsUpdate.Raise(hit);
     }},
    {"Hype", [](Vehicle& player, Vehicle&) { player.m_playerCharacter->HypePickedUp(10000); }},
    {"Fall", [](Vehicle& player, Vehicle&) { player.VEHICLE_UPDATER->m_vehicleHealth->SetHealth(0); }},
    {"FallOther", [](Vehicle&, Vehicle& opponent) { opponent.VEHICLE_UPDATER->m_vehicleHealth->SetHealth(0); }},
    {"KnockOut", [](Vehicle& player, Vehicle&) { player.VEHICLE_UPDATER->m_vehicleHealth->PlayerKnockOut.Raise(); }},
    {"Ability",
     [](Vehicle& player, Vehicle&) {
         // A character without abilities has no first one to pass on, so the moment then shows
         // nothing.
         if (!player.m_playerCharacter->abilities.empty())
             player.m_playerCharacter->OnAbilityExecuted.Raise(player.m_playerCharacter->abilities[0]);
     }},
    {"Move1", [](Vehicle& player, Vehicle& opponent) { TryMove(player, opponent, 0); }},
    {"Move2", [](Vehicle& player, Vehicle& opponent) { TryMove(player, opponent, 1); }},
    {"Move3", [](Vehicle& player, Vehicle& opponent) { TryMove(player, opponent, 2); }},
    {"MoveTaken1", [](Vehicle& player, Vehicle& opponent) { TryMove(opponent, player, 0); }},
    {"MoveTaken2", [](Vehicle& player, Vehicle& opponent) { TryMove(opponent, player, 1); }},
    {"MoveTaken3", [](Vehicle& player, Vehicle& opponent) { TryMove(opponent, player, 2); }},
    {"MoveKick", [](Vehicle& player, Vehicle& opponent) { TryKick(player, opponent); }},
    {"MoveKickTaken", [](Vehicle& player, Vehicle& opponent) { TryKick(opponent, player); }},
    {"Countered", [](Vehicle& player, Vehicle&) { player.m_playerCharacter->ReversalSuccessfull.Raise(); }},
    {"Lap", [](Vehicle& player, Vehicle&) { player.VEHICLE_EVENT_MANAGER->OnLapCompleted(2); }},
    {"Jump", [](Vehicle& player, Vehicle&) { player.VEHICLE_EVENT_MANAGER->OnRampJumpStart(); }},
    {"Land", [](Vehicle& player, Vehicle&) { player.VEHICLE_EVENT_MANAGER->OnRampJumpLand(); }},
    {"Boost", [](Vehicle& player, Vehicle&) { player.VEHICLE_UPDATER->m_vehicleBoost->ApplyPickUpBoost(2); }},
    {"Drain", [](Vehicle&, Vehicle&) { GameEventManager::Instance().OnBleedingEventActive(true); }}};

} // namespace

void RaceMoments::OnStart() {
    if (!Application::Current() || !Application::Current()->GetOptions().Has("moments")) return;
    // Run has to outlive the change to the race's scene, so the object is kept before the routine
    // starts.
    GetWorld().KeepAcrossScenes(GetObject());
    StartRoutine(Run());
}

Routine RaceMoments::Run() {
    const Options& options = Application::Current()->GetOptions();
    // The manager may not exist yet when this starts, so null counts as "not racing" and the wait
    // goes on.
    co_await Until([] {
        const AllVehicleManager* race = AllVehicleManager::SharedInstance();
        return race && race->m_gamePlayState == GAMEPLAYSTATE::eRACE;
    });
    // Removes one at a time and searches again; the loop ends only when FindFirst finds none.
    if (options.Find("feedback") == "off")
        while (auto* feedback = GetWorld().FindFirst<PlayerFeedback>()) GetWorld().Destroy(feedback);
    const int count = ParseInt(options.Find("shots", "12"));
    for (const std::string& entry : SplitText(options.Find("moments"), ',')) {
        // Trimming allows spaces and line breaks after the commas of the list.
        const std::string moment = Trim(entry);
        // The pause comes before each moment, the first included, so the last one's effects can
        // fade. By default a moment takes about 4 + 12 * 0.1 = 5.2 seconds.
        co_await Seconds(ParseFloat(options.Find("wait", "4")));
        Show(moment);
        for (int i = 0; i < count; ++i) {
            // Adding 1000 and dropping the first digit pads the number: 7 becomes "1007", then
            // "007". Names stay distinct for up to 1000 shots.
            Application::Current()->SavePicture(options.Find("frames") + "/" + moment + "-" +
                                                std::to_string(1000 + i).substr(1) + ".png");
            co_await Seconds(PictureSeconds);
        }
    }
    Application::Current()->Quit();
}

void RaceMoments::Show(const std::string& moment) {
    // Needs a race with a player's vehicle, as both are used without a check; Run calls this only
    // once the race is on.
    const AllVehicleManager& race = *AllVehicleManager::SharedInstance();
    Vehicle& player = *race.m_playerVehicle;
    const bool isMove = moment.starts_with("Move"); // TryMove brings the riders together
    Vehicle* nearest = race.m_nearestVehicleOfPlayer;
    if (!nearest && isMove) nearest = race.m_allVehicles.back();
    // With the nearest bike 12 metres away, "Move1" still uses it, but "HitDealt" falls back to
    // the player, who is then both dealer and receiver.
    const bool isNear = nearest && (isMove || glm::distance(nearest->GetPosition(), player.GetPosition()) < Near);
    Vehicle& opponent = isNear ? *nearest : player;
    if (const auto found = Moments.find(moment); found != Moments.end()) return found->second(player, opponent);
    const auto effect = FromName<eVFXName>(moment);
    if (!effect) {
        std::string known;
        // The map is sorted, so the names are listed alphabetically, each after a comma that
        // continues the sentence.
        for (const auto& [name, show] : Moments) known += ", " + std::string(name);
        return LogWarning("There is no moment " + moment + ", only effects by their names" + known + ".");
    }
    if (VFXManager::Instance) VFXManager::Instance->PlayVFX(*effect, opponent.m_playerCharacter->spine2);
}
