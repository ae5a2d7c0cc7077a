#include "IndicatorHandler.h"

#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderers.h"
#include "game/combat/Character.h"
#include "game/combat/body/RiderRig.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/GameEventManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleEventManager.h"
#include "game/vehicles/VehicleUpdater.h"

#include <cmath>

using namespace engine;

namespace Vask_Combat {

namespace {
constexpr float AboveNeck = 1.3f, LetterSize = 0.5f; // metres
constexpr float Pulse = 0.08f, Hertz = 4;
constexpr float NearestFullSize = 6; // metres from the camera; nearer it shrinks, to leave close-ups free
constexpr unsigned PlayerCounters = 0xFFC83A, OpponentCounters = 0xFF5A3C; // colours
} // namespace

void IndicatorHandler::OnCreate() {
    m_ReversalIndicator = &GetWorld().NewObject("ReversalIndicator", &GetObject());
    auto& text = m_ReversalIndicator->Add<WorldText>();
    text.m_text = LocalizationUtility::GetTermValue("RACE_COUNTER");
    text.m_size = LetterSize;
    text.m_isOnTop = true; // debris flies about just where it is needed
    text.m_order = 1;
    DisableReversalIndicator();
}

void IndicatorHandler::OnFrame() {
    const Character* counters = FindWhoCounters();
    if (!counters) DisableReversalIndicator();
    else if (counters != m_shownOver || !m_ReversalIndicator->IsActive()) EnableReversalIndicator(*counters);
    const auto wave = static_cast<float>(std::sin(GetWorld().m_time * FullTurn * Hertz));
    const Camera* eye = Camera::Main();
    const Vec3 place = m_ReversalIndicator->GetWorldPose().position;
    const float far = eye ? glm::distance(place, eye->GetObject().GetWorldPose().position) : NearestFullSize;
    m_ReversalIndicator->Get<WorldText>()->m_size = (LetterSize + Pulse * wave) * Clamp01(far / NearestFullSize);
}

void IndicatorHandler::Initialize(AllVehicleManager& allVehicleManager) {
    m_AllVehicleManager = &allVehicleManager;
    m_PlayerVehicle = allVehicleManager.m_playerVehicle;
    m_PlayerCharacter = m_PlayerVehicle->m_playerCharacter;
    m_PlayerCharacter->CharacterReset.Hear(this, &IndicatorHandler::DisableAllIndicators);
    m_PlayerVehicle->VEHICLE_EVENT_MANAGER->CombatMeleeRangeEnter.Hear(this, &IndicatorHandler::TargetInMeleeRange);
    GameEventManager::Instance().PlayerGameOver.Hear(this, &IndicatorHandler::DisableAllEvents);
}

void IndicatorHandler::DisableAllEvents() {
    DisableAllIndicators();
    SetEnabled(false);
}

void IndicatorHandler::UpdateIndicateHandler() {
    if (m_AllVehicleManager && m_AllVehicleManager->m_isAllVehicleManagerInitialized)
        m_currentTargetVehicle = m_PlayerVehicle->VEHICLE_UPDATER->m_targetedVehicleForLocking;
}

void IndicatorHandler::TargetInMeleeRange() {
    m_meleeRangeVehicle = m_PlayerVehicle->VEHICLE_UPDATER->m_targetedVehicleForLocking;
}

const Character* IndicatorHandler::FindWhoCounters() const {
    if (!m_PlayerCharacter) return nullptr;
    if (m_PlayerCharacter->CanCounter()) return m_PlayerCharacter;
    const BaseAttack* own = m_PlayerCharacter->currentAbility;
    return own && own->IsBeingReversed() ? own->ReturnTargetCharScript() : nullptr;
}

void IndicatorHandler::EnableReversalIndicator(const Character& character) {
    m_shownOver = &character;
    SetReversalIndicatorPosition(character, *m_ReversalIndicator);
    m_ReversalIndicator->Get<WorldText>()->m_material.colour =
        Hex(m_PlayerCharacter == &character ? PlayerCounters : OpponentCounters);
    m_ReversalIndicator->SetActive(true);
}

void IndicatorHandler::DisableAllIndicators() { DisableReversalIndicator(); }
void IndicatorHandler::DisableReversalIndicator() { m_ReversalIndicator->SetActive(false); }

// Attached to the bike: on the neck it would nod with the rider.
void IndicatorHandler::SetReversalIndicatorPosition(const Character& character, Object& indicator) const {
    const Pose neck = character.GetRig().GetBone("Neck").GetWorldPose();
    indicator.SetParent(&character.GetVehicle().GetObject());
    indicator.SetWorldPose({neck.position + Vec3(0, AboveNeck, 0)});
}

} // namespace Vask_Combat
