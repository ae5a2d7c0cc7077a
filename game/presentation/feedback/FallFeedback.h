#pragma once
// Dust and a thud where a rider who fell off meets the road, and dust behind him as long as he slides.
#include "engine/core/Component.h"

class RiderRagdoll;

class FallFeedback : public engine::Component { // on the ragdoll's object
public:
    void OnStart() override;
    void OnLateFrame() override;
    bool IsForShow() const override { return true; }

private:
    engine::Ref<RiderRagdoll> m_ragdoll;
    bool m_hasLanded = false;
};
