#pragma once
// A weapon in a rider's hand, and when it is thrown: it flies at its target, strikes, and clatters away.
#include "WeaponData.h"
#include "engine/core/Maths.h"
#include "engine/core/Object.h"

namespace Vask_Combat {
class WeaponHandler;
}

class WeaponBehaviour : public engine::Component {
public:
    void SetWeaponPositionInHand(engine::Object& hand);
    void StartFollowingTarget(engine::Object& target); // leaves the hand
    engine::Event<engine::Vec3> m_onHit;               // where
    WeaponType m_weaponType = WeaponType::Pipe;
    Vask_Combat::WeaponHandler* m_WeaponHandler = nullptr; // counts throws and hits, if there is one
    int healthDamageValue = 10;

    void OnCreate() override;
    void OnLateFrame() override;

private:
    void Strike(engine::Vec3 place);
    void DisableFollow(engine::Vec3 way);
    engine::Ref<engine::Object> targetTransform;
    engine::Vec3 throwInitialPosition{0}; // relative to the target, which rides on
    float m_part = 0, journeyTime = 0.4f, m_turn = 0;
};
