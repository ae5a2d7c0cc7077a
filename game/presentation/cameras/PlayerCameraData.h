#pragma once
// The cameras of one rider's race: the shots before the start and after the finish, the chase, the respawn and
// those of its abilities.
#include "engine/core/Template.h"

#include <vector>

namespace engine {
class Timeline;
class VirtualCamera;
struct CameraBlend;
} // namespace engine

namespace Vask_Combat {
class Character;
}

struct AbilityMultipleCameras {
    engine::Ref<engine::VirtualCamera> virtualCamera;
    engine::Ref<engine::VirtualCamera> virtualCamera_R; // when the target is not on the right; may be none
    float priorityTime = 0;                             // when this shot ends, in seconds from the first one's start
};

struct AbilityVirtualCameraData { // without shots the race's own camera stays
    std::vector<AbilityMultipleCameras> abilityMultipleCameras;
};

class PlayerCameraData : public engine::Component {
public:
    engine::Ref<engine::Timeline> arenaStartPlayableDirector, arenaEnPlayableDirector;
    engine::Maybe<engine::VirtualCamera> endVirtualCamera;
    engine::Ref<engine::VirtualCamera> respawnVirtualcamera, boostVirtualCam;
    float respawnExitTime = 0.4f;
    std::vector<AbilityVirtualCameraData> abilityVirtualCameraData;     // in the order of the rider's
    std::vector<engine::Ref<engine::VirtualCamera>> m_AllVitualCameras; // that follow the rider
    void AddAbilityShots(const Vask_Combat::Character& rider);          // from the "cuts" of its moves
};

// Moves a camera from one offset to another after it is enabled. Both count from what it follows.
class CameraDolly : public engine::Component {
public:
    engine::Vec3 m_from{0}, m_to{0};
    float m_seconds = 3;
    void OnEnable() override;
    void OnFrame() override;

private:
    float m_time = 0;
};

engine::Part MakeRaceCameras();
