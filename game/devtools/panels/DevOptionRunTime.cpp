/*
 * Carries out the options that need more than copying a toggle: numbers typed as text, changes to
 * the running race, and the resolution. FindRace guards the handlers that touch the race, which do
 * nothing while it returns null. OnEnable goes the other way and reads the race's state back into
 * the toggles. Most of these toggles mean "off" or "hidden", so their value is negated on the way
 * in and on the way out.
 */
#include "DevOptionRunTime.h"

#include "PerformanceToolHandler.h"
#include "engine/core/TemplateFile.h"
#include "engine/graphics/Renderers.h"
#include "engine/text/Text.h"
#include "game/presentation/minimap/VehicleMiniMapManager.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/EnvironmentManager.h"
#include "game/race/items/ObstacleManager.h"
#include "game/race/items/ObstacleVehicleManager.h"
#include "game/race/items/PickUpsManager.h"
#include "game/shell/settings/QualitySetting.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(DevOptionRunTime)

namespace {

constexpr int MostOpponents = 6;

// The running race; null until its track, bikes and pick-ups are loaded.
AllVehicleManager* FindRace() {
    AllVehicleManager* race = AllVehicleManager::SharedInstance();
    // The track is tested here as well, so callers may use EnvironmentManager::SharedInstance()
    // unchecked after a result that is not null.
    return EnvironmentManager::SharedInstance() && race && race->m_pickupManager ? race : nullptr;
}

} // namespace

void DevOptionRunTime::OnEnable() {
    const AllVehicleManager* race = FindRace();
    // Without a race the toggles stay as they were.
    if (!race) return;
    const EnvironmentManager& track = *EnvironmentManager::SharedInstance();
    const auto hides = [](const Ref<Object>& object) { return !object->IsActiveSelf(); };
    // SetQuietly moves the toggle without running its handler, since showing the state must not
    // change the race.
    m_runTimeSideWall1->SetQuietly(hides(track.m_sideWallLeft));
    m_runTimeSideWall2->SetQuietly(hides(track.m_sideWallRight));
    // The first object stands for the whole list, as OnRunTimeEnvironment switches them all
    // together. The empty test must come first, because front() on an empty vector is undefined.
    m_runTimeEnvironment->SetQuietly(!track.m_enviornmentObjects.empty() && hides(track.m_enviornmentObjects.front()));
    m_runTimePickUp->SetQuietly(hides(&race->m_pickupManager->GetObject()));
    m_runTimeStaticObs->SetQuietly(hides(race->m_obstacleParentObject));
    m_runTimePSToggel->SetQuietly(race->m_disableParticleSystem);
    m_runTimeMiniMapToggel->SetQuietly(!race->m_vehicleMiniMapManager->IsMiniMapActive());
    // The dynamic obstacles' state is not read from the race. Their toggle is set on when the race
    // differs from the one shown last, and keeps its position when the panel is reopened in the
    // same race.
    if (std::exchange(m_race, AllVehicleManager::SharedInstance()) != race) m_runTimeDynamicObs->SetQuietly(true);
}

void DevOptionRunTime::OnCloseClick() {
    PerformanceToolHandler::instance->DisableOject(PerformanceToolHandler::OptionsSlot);
}

// ---- Numbers. Text that is no number changes nothing.

void DevOptionRunTime::OnChangeAICountChanged() {
    int& count = Utilities::m_totalAICount;
    // The present count is the fallback for unreadable text. "9" gives 6, "-2" gives 0, and "abc"
    // leaves a count of 4 at 4.
    count = std::clamp(ParseInt(m_aiCountInputFeild->m_text, count), 0, MostOpponents);
    // Writes the accepted number back, so the box does not go on showing "9" when 6 is used.
    m_aiCountInputFeild->Set(std::to_string(count));
}

void DevOptionRunTime::OnCamFarClipInputValueChanged() {
    int& metres = Utilities::m_camFarClipValue;
    metres = ParseInt(m_camFarClipInputFeild->m_text, metres);
    m_camFarClipInputFeild->Set(std::to_string(metres));
}

void DevOptionRunTime::OnCamNearClipInputValueChanged() {
    float& metres = Utilities::m_camNearClipValue;
    // Reads the same box as the far plane, but as a fraction: "0.3" stays 0.3 here, whereas the
    // far distance is a whole number.
    metres = ParseFloat(m_camFarClipInputFeild->m_text, metres);
    m_camFarClipInputFeild->Set(ToText(metres));
}

// ---- Options that take effect at once.

void DevOptionRunTime::DisableShadows() {
    // Takes the complete mood and changes one value, so that the rest of it survives SetMood. This
    // needs no race.
    Mood mood = GetMood();
    mood.shadowSpan = 0;
    SetMood(mood);
}

void DevOptionRunTime::OnRunTimeSideWall1() {
    if (FindRace()) EnvironmentManager::SharedInstance()->m_sideWallLeft->SetActive(!m_runTimeSideWall1->m_isOn);
}
void DevOptionRunTime::OnRunTimeSideWall2() {
    if (FindRace()) EnvironmentManager::SharedInstance()->m_sideWallRight->SetActive(!m_runTimeSideWall2->m_isOn);
}
void DevOptionRunTime::OnRunTimeEnvironment() {
    if (!FindRace()) return;
    for (const auto& object : EnvironmentManager::SharedInstance()->m_enviornmentObjects)
        object->SetActive(!m_runTimeEnvironment->m_isOn);
}
void DevOptionRunTime::OnRunTimePickUps() {
    // The argument is the negated toggle, so an option that is on passes false, just as the side
    // walls pass false to SetActive.
    if (const auto* race = FindRace()) race->m_pickupManager->DisableAllPickUps(!m_runTimePickUp->m_isOn);
}
void DevOptionRunTime::OnRunTimeStaticObs() {
    if (const auto* race = FindRace()) race->m_obstacleManager->DisbaleEnableAllStaticObs(!m_runTimeStaticObs->m_isOn);
}
void DevOptionRunTime::OnRunDynamicObs() {
    if (const auto* race = FindRace())
        race->m_obstacleVehicleManager->DisableAllDynamicObstaclesAndStopRespawn(!m_runTimeDynamicObs->m_isOn);
}
void DevOptionRunTime::OnRunDisableParticleSystem() {
    // Not negated, because the race's flag itself means that the effects are off.
    if (auto* race = FindRace()) race->m_disableParticleSystem = m_runTimePSToggel->m_isOn;
}
void DevOptionRunTime::OnRunDisableMinimap() {
    const auto* race = FindRace();
    if (!race) return;
    if (m_runTimeMiniMapToggel->m_isOn) race->m_vehicleMiniMapManager->DisableMiniMap();
    else race->m_vehicleMiniMapManager->EnableMiniMap();
}

void DevOptionRunTime::OnResolutionValueChange() {
    // Moving the slider changes the text alone; the resolution waits for OnResolutionValueApply.
    m_resolutionValText->SetText(Number(m_resolutionValSlider->m_value, "0.##"));
}
void DevOptionRunTime::OnResolutionValueApply() {
    QualityControl::ResolutionManager::SetCustomResolution(m_resolutionValSlider->m_value);
}
