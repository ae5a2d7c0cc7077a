#include "TowChain.h"

#include "engine/core/World.h"
#include "engine/graphics/Renderers.h"
#include "game/combat/body/RiderRig.h"

#include <glm/geometric.hpp>

using namespace engine;

namespace {
constexpr float Length = 1.15f, Width = 0.055f; // metres
constexpr float Drag = 0.03f, Gravity = 3;      // a frame; metres a second squared
constexpr int Links = 8;
} // namespace

void TowChain::OnLateFrame() {
    const RiderRig& rig = *GetObject().Get<RiderRig>();
    const FightMove* move = rig.GetMove();
    const float time = move ? rig.GetTime() : 0;
    const bool isOut = move && time >= move->chain.x && time < move->chain.z;
    if (m_line) m_line->m_isVisible = isOut;
    if (!isOut) return;
    const Pose rider = GetObject().GetWorldPose();
    const Vec3 hand = rig.GetNearHand().GetWorldPose().position;
    if (time >= move->chain.y && rig.m_foe) return Show(hand, rig.m_foe->FindMark("Spine2"), 0.08f);

    // Swings about the hand by its own weight.
    const float seconds = GetWorld().m_frameSeconds;
    const Vec3 from = rider.ToLocal(hand);
    if (!m_line || glm::distance(m_tip, from) > 2 * Length) m_tip = m_before = from - Vec3(0, Length, 0);
    const Vec3 moved = m_tip + (m_tip - m_before) * (1 - Drag) - Vec3(0, Gravity * seconds * seconds, 0);
    m_before = m_tip;
    m_tip = from + Normalise(moved - from) * Length;
    Show(hand, rider.ToWorld(m_tip), 0.1f);
}

void TowChain::Show(Vec3 hand, Vec3 tip, float sag) {
    if (!m_line) {
        m_line = &GetWorld().NewObject("TowChain", &GetObject()).Add<LineRenderer>();
        m_line->m_width = Width;
        m_line->m_material.colour = Hex(0xC9D0DC);
    }
    m_line->m_points.clear();
    for (int i = 0; i <= Links; ++i) {
        const float part = static_cast<float>(i) / Links;
        m_line->m_points.push_back(Lerp(hand, tip, part) - Vec3(0, sag * 4 * part * (1 - part), 0));
    }
}
