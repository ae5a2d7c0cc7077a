#include "TyreSounds.h"

#include "Vehicle.h"
#include "engine/core/World.h"
#include "engine/physics/Wheel.h"

#include <cmath>

using namespace engine;

namespace {
constexpr float HardBend = 0.2f;                 // of the largest steering angle: the handlebar reaches 0.22 of it
constexpr float TurnSpeed = 130, LeastSpeed = 1; // speed units
constexpr float SlipWithoutSurface = 1, Hysteresis = 0.1f, FadeSpeed = 9;
} // namespace

void TyreSounds::OnStart() {
    m_vehicle = GetObject().GetInParents<Vehicle>();
    m_wheel = GetObject().Get<Wheel>();
    Audio& audio = Audio::Get();
    for (Side& side : m_sides) side.sound = audio.Create(_TurnSoundFile);
    m_TireSkidSFX = audio.Create(_SkidSoundFile);
    for (const SoundInstance sound : {m_sides[0].sound, m_sides[1].sound, m_TireSkidSFX})
        audio.Attach(sound, &GetObject(), true);
}

void TyreSounds::OnDestroy() {
    Audio& audio = Audio::Get();
    for (const SoundInstance sound : {m_sides[0].sound, m_sides[1].sound, m_TireSkidSFX}) {
        audio.Stop(sound);
        audio.Release(sound);
    }
}

int TyreSounds::CountPlaying() const {
    const Audio& audio = Audio::Get();
    return audio.IsPlaying(m_sides[0].sound) + audio.IsPlaying(m_sides[1].sound) + audio.IsPlaying(m_TireSkidSFX);
}

void TyreSounds::OnPhysicsStep() {
    const VehiclePhysics::VehiclePhysicsData& data = m_vehicle->mData;
    if (data._IsCrashed || m_vehicle->m_isAI || !m_isDriven) return;
    const float band = data.mMaxSteerAngle * HardBend;
    PlayTurnSFX(m_sides[0], data.pSteeringAngle <= -band);
    PlayTurnSFX(m_sides[1], data.pSteeringAngle >= band);
}

void TyreSounds::PlayTurnSFX(Side& side, bool isInBand) {
    Audio& audio = Audio::Get();
    const VehiclePhysics::VehiclePhysicsData& data = m_vehicle->mData;
    if (!isInBand) {
        if (std::exchange(side.isPlayed, false)) audio.Stop(side.sound);
    } else if (!side.isPlayed && data.mSpeed > TurnSpeed && !audio.IsPlaying(side.sound)) {
        side.isPlayed = true;
        audio.SetVolume(side.sound, Clamp01(data.mSpeed / data.mCurrentMaxSpeed));
        audio.Start(side.sound);
    }
}

// On a known surface, strong slip in either direction lowers the sideways slip from which the tyre skids.
bool TyreSounds::IsSkidding() const {
    const VehiclePhysics::VehiclePhysicsData& data = m_vehicle->mData;
    if (!m_wheel->m_isGrounded || data._IsCrashed || data.mSpeed <= LeastSpeed) return false;
    const float sideways = std::abs(m_wheel->m_sidewaysSlip), forward = std::abs(m_wheel->m_forwardSlip);
    float least = SlipWithoutSurface;
    for (const HitGround& ground : _HitGround)
        if (ground.tag == m_wheel->GetSurfaceTag() &&
            (data.mHandbrake || std::max(sideways, forward) > ground.minSidewaysSlip))
            least = ground.minSidewaysSlip - Hysteresis;
    return data.mHandbrake || sideways > least;
}

void TyreSounds::OnFrame() {
    Audio& audio = Audio::Get();
    const VehiclePhysics::VehiclePhysicsData& data = m_vehicle->mData;
    if (IsSkidding()) {
        m_skidVolume = Clamp01(data.mSpeed / data.mCurrentMaxSpeed);
        if (!audio.IsPlaying(m_TireSkidSFX)) audio.Start(m_TireSkidSFX);
    } else {
        m_skidVolume = Lerp(m_skidVolume, 0, GetWorld().m_frameSeconds * FadeSpeed);
        if (m_skidVolume < 0.001f) audio.Stop(m_TireSkidSFX);
    }
    audio.SetVolume(m_TireSkidSFX, m_skidVolume);
}
