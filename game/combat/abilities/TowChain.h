#pragma once
// The chain in a rider's near hand: whirls, wraps itself round the foe and pulls, when the move's data says so.
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

namespace engine {
class LineRenderer;
class Object;
} // namespace engine

class TowChain : public engine::Component { // on the rig's object, added after it
public:
    void OnLateFrame() override;
    bool IsForShow() const override { return true; }

private:
    void Show(engine::Vec3 hand, engine::Vec3 tip, float sag);
    engine::Ref<engine::LineRenderer> m_line; // none until it is first needed
    engine::Vec3 m_tip{0}, m_before{0};       // as seen from the rider
};
