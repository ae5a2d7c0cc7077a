#include "RaceMoments.h"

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
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleUpdater.h"

#include <map>

using namespace engine;

REGISTER_COMPONENT(RaceMoments)

namespace {

constexpr int PicturesAMoment = 12;
constexpr double PictureSeconds = 0.1;
constexpr float Near = 7; // metres to an opponent; else it is the player

const std::map<std::string, void (*)(Vehicle& player, Vehicle& opponent), std::less<>> Moments{};

} // namespace

void RaceMoments::OnStart() {
    if (!Application::Current() || !Application::Current()->GetOptions().Has("moments")) return;
    GetWorld().KeepAcrossScenes(GetObject());
    StartRoutine(Run());
}

Routine RaceMoments::Run() {
    const Options& options = Application::Current()->GetOptions();
    co_await Until([] {
        const AllVehicleManager* race = AllVehicleManager::SharedInstance();
        return race && race->m_gamePlayState == GAMEPLAYSTATE::eRACE;
    });
    if (options.Find("feedback") == "off")
        for (PlayerFeedback* feedback : AllVehicleManager::SharedInstance()->GetObject().GetAll<PlayerFeedback>())
            feedback->SetEnabled(false);
    for (const std::string& entry : SplitText(options.Find("moments"), ',')) {
        const std::string moment = Trim(entry);
        co_await Seconds(ParseFloat(options.Find("wait", "4")));
        Show(moment);
        for (int i = 0; i < PicturesAMoment; ++i) {
            Application::Current()->SavePicture(options.Find("film") + "/" + moment + "-" +
                                                std::to_string(100 + i).substr(1) + ".png");
            co_await Seconds(PictureSeconds);
        }
    }
    Application::Current()->Quit();
}

void RaceMoments::Show(const std::string& moment) {
    const AllVehicleManager& race = *AllVehicleManager::SharedInstance();
    Vehicle& player = *race.m_playerVehicle;
    Vehicle* nearest = race.m_nearestVehicleOfPlayer;
    const bool isNear = nearest && glm::distance(nearest->GetPosition(), player.GetPosition()) < Near;
    Vehicle& opponent = isNear ? *nearest : player;
    if (const auto found = Moments.find(moment); found != Moments.end()) return found->second(player, opponent);
    const auto effect = FromName<eVFXName>(moment);
    if (effect && VFXManager::Instance) VFXManager::Instance->PlayVFX(*effect, opponent.m_playerCharacter->spine2);
}
