#pragma once
// Directs the race's cameras: shows the arena before the start, then follows the player, and cuts to boosts,
// respawns, abilities, knock-outs and the finish.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <vector>

class AllVehicleManager;
class CheckPoint;
class PlayerCameraData;
class Vehicle;
namespace engine {
class CameraBrain;
class Object;
class Timeline;
class VirtualCamera;
} // namespace engine

class CinematicCameraHandler : public engine::Component {
public:
    engine::Ref<engine::CameraBrain> m_CameraBrain;
    FIELDS(m_CameraBrain)

    void OnStart() override;
    void OnFrame() override;

private:
    void Initialize();
    void Listen();
    void DisableStartArenaCamera();
    void Aim(engine::VirtualCamera& camera) const;
    void AimShots(const engine::Timeline& director) const;
    void Raise(engine::VirtualCamera& camera);
    engine::Routine Lower(engine::Ref<engine::VirtualCamera> camera);
    engine::Routine ShowShot(engine::Ref<engine::VirtualCamera> camera, float from, float to);
    void AdvanceShots();
    void EndShots();
    void FollowRider();
    void SetClipPlanes() const;

    void OnBoostStart();
    void OnBoosStop();
    void SetRespawnCamera();
    void ResetRespawnCamera();
    void SetAbilityNum(int ability);
    void SetVirtualCameraOnAbilityAction();
    void EnableHUD();
    void OnAbilityTaken();
    void PlayerKnockout();
    void OnCharacterReset();
    void OnGameOver();

    engine::Ref<AllVehicleManager> m_AllVehicleManager;
    engine::Ref<PlayerCameraData> m_playerCameraData;
    engine::Ref<Vehicle> m_playerVehicle;
    engine::Ref<engine::VirtualCamera> mCurrentVitualCamera;
    engine::Ref<engine::Object> mTargetToFollow, mTargetToLookAt, m_knokoutCameraPosition;
    engine::Ref<CheckPoint> m_riderPlace; // on the road, while he is off his bike
    int mAbilityNum = -1;
    std::vector<engine::RoutineRef> m_shots; // of the ability that is shown
    std::vector<engine::Ref<engine::VirtualCamera>> m_shotCameras;
    float m_shotTime = 0, m_shotsEnd = 0; // seconds since the first one began
    bool m_isHidingMap = false;
    bool ifUpdateKnockotPoint = false;
};
