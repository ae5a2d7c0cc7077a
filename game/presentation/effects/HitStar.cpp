/*
 * Turns a hit into one of three effects, chosen by its strength, and hangs a dust emitter on a
 * body. The hit's effect goes through the shared effects manager and does nothing without one,
 * while the dust is a plain child object that needs no manager.
 */
#include "HitStar.h"

#include "VFXManager.h"
#include "engine/core/World.h"
#include "engine/graphics/Renderers.h"

using namespace engine;

namespace {
constexpr float KickStrength = 0.95f;
} // namespace

// A strength of 0 or less shows AA4, 0.5 shows Punch, and 0.95 or more shows Kick.
void ShowHit(Object& with, Vec3 place, float strength) {
    if (!VFXManager::Instance) return;
    const eVFXName name = strength <= 0             ? eVFXName::VFX_Character_AA4
                          : strength < KickStrength ? eVFXName::VFX_Character_Punch
                                                    : eVFXName::VFX_Character_Kick;
    // The manager adds the offset in the space of the object it plays at, so the world place is
    // converted first.
    VFXManager::Instance->PlayVFX(name, &with,
                                  {.positionOffset = with.GetWorldPose().ToLocal(place), .isSticky = true});
}

void AddDust(Object& body) {
    // With a rate of 0 the flow of dust follows the distance covered, so it thins out as the body
    // slows down.
    World::Get().NewObject("Dust", &body).Add<Particles>().m_look = {.surface = "puff",
                                                                     .start = Hex(0xE8B890, 0.45f),
                                                                     .end = Hex(0xE8B890, 0),
                                                                     .lifeLow = 0.4f,
                                                                     .lifeHigh = 0.8f,
                                                                     .speedLow = 0.3f,
                                                                     .speedHigh = 1.2f,
                                                                     .angle = 60,
                                                                     .startSize = 0.35f,
                                                                     .growth = 1.2f,
                                                                     .rate = 0,
                                                                     .rateOverDistance = 1.6f,
                                                                     .most = 60};
}
