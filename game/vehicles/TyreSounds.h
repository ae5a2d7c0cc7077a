#pragma once
// A wheel's squeal in hard bends and its skidding.
#include "engine/audio/Audio.h"
#include "engine/core/Component.h"

#include <array>

class Vehicle;
namespace engine {
class Wheel;
}

class TyreSounds : public engine::Component { // on the wheel's object
public:
    struct HitGround { // a surface, and the slip from which tyres skid on it
        std::string tag;
        float minSidewaysSlip = 0.6f;
    };
    std::vector<HitGround> _HitGround{{"Road", 0.16f}};
    std::string _TurnSoundFile = "event:/SFX Events - InGame/Bikes/Tyres/Turn";
    std::string _SkidSoundFile = "event:/SFX Events - InGame/Bikes/Tyres/Skid";
    bool m_isDriven = false;

    bool IsSkidding() const;
    int CountPlaying() const;
    void OnStart() override;
    void OnPhysicsStep() override;
    void OnFrame() override;
    bool IsForShow() const override { return true; }
    void OnDestroy() override;

private:
    struct Side {
        engine::SoundInstance sound = 0;
        bool isPlayed = true; // in this bend: the squeal sounds once, as the bend begins
    };
    void PlayTurnSFX(Side& side, bool isInBand);

    engine::Ref<Vehicle> m_vehicle;
    engine::Ref<engine::Wheel> m_wheel;
    std::array<Side, 2> m_sides; // left and right
    engine::SoundInstance m_TireSkidSFX = 0;
    float m_skidVolume = 0;
};
