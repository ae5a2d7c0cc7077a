#pragma once
// The rider on a bike.
#include "engine/core/Component.h"
#include "game/presentation/audio/PlayerAudioEvents.h"

class Vehicle;
struct RPGStats;
namespace engine {
class MeshRenderer;
class Object;
} // namespace engine

namespace Vask_Combat {

class BaseAttack;

class Character : public engine::Component {
public:
    void Initialize(Vehicle& vehicle); // when the bike starts
    void ShakeCamera(float) {}
    void DisableRagdoll() {}
    void HypePickedUp(float) {}
    void SetVisible(bool isVisible);

    engine::Maybe<engine::Object> spine2; // upper back; effects and cameras aim at it
    engine::Maybe<engine::MeshRenderer> mCharacterRenderer;
    PlayerAudioEvents m_playerAudioEvents;

    engine::Event<> OnAbilityComplete;
    engine::Event<> CharacterReset;             // back to driving after an ability, a fall or a reset
    engine::Event<> ActionCharacterInitialized; // the player's rider sits on the bike
    engine::Event<> CharacterKnockedOutOpponent;
    engine::Event<> ActivateReversalButton, DeactivateReversalButton, ReversalSuccessfull, ReversalTooLate;
    engine::Event<const RPGStats&> DealerStatsUpdate, RecieverStatsUpdate; // a hit dealt, a hit taken
    engine::Event<BaseAttack*> OnAbilityExecuted;                          // it reaches its target

    void OnDestroy() override;

protected:
    engine::Ref<Vehicle> mVehicleScript;
};

} // namespace Vask_Combat
