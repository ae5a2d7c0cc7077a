#pragma once
// Knows the player's target and the last one that came into melee range. Shows "COUNTER!" over the player's rider while
// he can counter a move, and over an opponent who counters the player's.
#include "engine/core/Component.h"

class AllVehicleManager;
class Vehicle;
namespace engine {
class Object;
}
namespace Vask_Combat {

class Character;

class IndicatorHandler : public engine::Component {
public:
    void Initialize(AllVehicleManager& allVehicleManager); // once all bikes are there
    void UpdateIndicateHandler();                          // once a race step
    void OnCreate() override;
    void OnFrame() override;

    engine::Ref<engine::Object> m_ReversalIndicator;
    engine::Ref<Vehicle> m_currentTargetVehicle, m_meleeRangeVehicle;

private:
    void TargetInMeleeRange();
    const Character* FindWhoCounters() const;
    void EnableReversalIndicator(const Character& character);
    void DisableReversalIndicator();
    void DisableAllIndicators();
    void DisableAllEvents();
    void SetReversalIndicatorPosition(const Character& character, engine::Object& indicator) const;

    engine::Ref<AllVehicleManager> m_AllVehicleManager;
    engine::Ref<Vehicle> m_PlayerVehicle;
    engine::Ref<Character> m_PlayerCharacter;
    const Character* m_shownOver = nullptr; // never dereferenced
};

} // namespace Vask_Combat
