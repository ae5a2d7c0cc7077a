#pragma once
// Knows whom the player has an eye on and whom he last met at close range. Says "COUNTER!" over his rider while a move
// that is on its way can still be countered, and over an opponent who counters the player's own.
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
    void Listen(bool isOn);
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
    const Character* m_shownOver = nullptr; // only compared
};

} // namespace Vask_Combat
