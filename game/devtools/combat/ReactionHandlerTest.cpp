/*
 * Plays fight moves through an animator that only does the timing. MakeController has a resting
 * state and a reaction state with a replaceable slot; Assign fills the slot and fires the trigger.
 * The clip from MakeClip then calls PlayMove at time 0, which has m_rider perform the move on
 * m_foe.
 */
#include "ReactionHandlerTest.h"

#include "engine/core/TemplateFile.h"
#include "game/combat/body/RiderRig.h"

using namespace engine;
using Vask_Combat::ReactionHandlerTest;

REGISTER_COMPONENT(ReactionHandlerTest)

namespace Vask_Combat {

void ReactionHandlerTest::Assign(const ClipRef& clip) {
    // The slot is filled before the trigger, so the reaction starts with the new clip.
    animator->ReplaceClip("Reaction Override", clip);
    StartReaction();
}

void ReactionHandlerTest::StartReaction() { animator->SetTrigger("Reaction"); }

void ReactionHandlerTest::PlayMove(const std::string& move) { m_rider->Play(move, m_foe); }

ClipRef ReactionHandlerTest::MakeClip(const std::string& move) {
    // An unknown move still gets a clip, one second long.
    const FightMove* found = FightMoves::Get().Find(move);
    return std::make_shared<Clip>(
        Clip{.name = move, .seconds = found ? found->seconds : 1, .calls = {{0, "PlayMove(" + move + ")"}}});
}

ControllerRef ReactionHandlerTest::MakeController() {
    Controller controller{.first = "Still"};
    controller.states = {
        {.name = "Still"},
        {.name = "Reaction", .slot = "Reaction Override", .transitions = {{.to = "Still", .exitTime = 1, .blend = 0}}}};
    controller.fromAny = {
        {.to = "Reaction", .conditions = {{"Reaction", Controller::Condition::Is::Triggered}}, .blend = 0}};
    return std::make_shared<const Controller>(std::move(controller));
}

} // namespace Vask_Combat
