/*
 * Marks a fallen rider's first touch of the ground with an effect, a sound and dust. Every late
 * frame it looks for ground just below the ragdoll's hips until it finds some, and a frame without
 * hips makes it ready for the next fall.
 */
#include "FallFeedback.h"

#include "engine/physics/Ground.h"
#include "game/audio/SoundController.h"
#include "game/combat/body/RiderRagdoll.h"
#include "game/presentation/effects/HitStar.h"
#include "game/presentation/effects/VFXManager.h"

using namespace engine;

namespace {
constexpr float LyingHeight = 0.45f; // metres of the hips above the road
} // namespace

void FallFeedback::OnStart() { m_ragdoll = GetObject().Get<RiderRagdoll>(); }

void FallFeedback::OnLateFrame() {
    Object* hips = m_ragdoll->GetHips();
    if (!hips) m_hasLanded = false;
    if (!hips || m_hasLanded) return;
    const Vec3 place = hips->GetWorldPose().position;
    GroundHit ground;
    // Once this is true, later bounces of the same fall pass unmarked.
    m_hasLanded = FindGround(place, place - Vec3(0, LyingHeight, 0), ground);
    if (!m_hasLanded) return;
    if (VFXManager::Instance) VFXManager::Instance->PlayVFX(eVFXName::VFX_Character_GroundHit, hips);
    SoundController& sound = *SoundController::pInstance();
    sound.m_SoundHelper.PlayOneShotSFX(sound.m_commonAudioEvents.BodyFall, &GetObject());
    AddDust(*hips);
}
