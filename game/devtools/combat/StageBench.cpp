/*
 * Drives a FightStage from a panel of toggles, sliders and buttons. OnStart finds the stage,
 * collects the moves, builds the helpers for offsets, reactions and reaching, and then brings the
 * panel in line with them. After that each handler reads the panel and passes the choice on to the
 * stage or to a helper. PutBack is the common reset: playing a move, holding the victim still and
 * changing its size all begin with it, so that nothing from the last trial lingers.
 */
#include "StageBench.h"

#include "FightStage.h"
#include "OffsetPanel.h"
#include "ReactionHandlerTest.h"
#include "TargetIKControllerTest.h"
#include "TestCombatOffsetting.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/platform/Device.h"
#include "engine/text/Text.h"
#include "game/combat/abilities/AbilityRecord.h"
#include "game/combat/abilities/MeleeAttack.h"
#include "game/combat/abilities/OffsetFile.h"
#include "game/devtools/panels/SwitchBoard.h"
#include "game/looks/RiderLook.h"
#include "game/vehicles/BikeMaker.h"

#include <algorithm>

using namespace engine;
using namespace Vask_Combat;

REGISTER_COMPONENT(StageBench)

namespace {

constexpr const char* SpeedKey = "BENCH_SPEED";

// One limb that can reach; isRight lets DescribePose tell the near side from the far one.
struct Limb {
    const char* name;
    Effector effector;
    bool isRight;
};
constexpr Limb Limbs[] = {{"Right hand", Effector::RightHand, true},
                          {"Left hand", Effector::LeftHand, false},
                          {"Right foot", Effector::RightFoot, true},
                          {"Left foot", Effector::LeftFoot, false}};

// Only for the four limbs above, as the result of the search is used unchecked. It returns a
// reference into the table, which NextLimb needs to step to the next entry.
const Limb& LimbOf(Effector effector) { return *std::ranges::find(Limbs, effector, &Limb::effector); }

} // namespace

// ---- Set-up.

void StageBench::OnStart() {
    m_stage = GetWorld().FindFirst<FightStage>();
    // The order matters: ChooseMove, further down, needs the moves found here as well as the
    // ability and m_offsetting from MakeRigs.
    FindMoves();
    MakeRigs();
    MakeReach();
    m_speed->InitialiseMinMaxValue(0.05f, 1, {1, 1, 1, 1}, false);
    m_speed->SetSliderOnActualValue(SpeedKey);
    if (m_speed->m_actualValue <= 0) m_speed->UpdateActualValue(1); // never set before
    m_speed->InitialiseNameAndValues("Speed");
    const auto setSpeed = [this] {
        m_stage->m_speed = m_speed->m_actualValue;
        m_speed->SaveActualValue();
    };
    m_speed->m_onChange.Add(this, setSpeed);
    // Called once by hand so that the stage takes over the restored speed without waiting for a
    // change of the slider.
    setSpeed();
    m_sizes.at(static_cast<std::size_t>(SizeClassOf(m_stage->m_victim->m_rig->m_superstar)))->SetQuietly(true);
    Ride(0);
    ChooseMove();
    // NextReaction steps on before it shows anything, so the slots begin with the reactions at 1
    // and 2, not at the 0 and 1 they are initialised with.
    for (const int slot : {0, 1}) NextReaction(slot);
}

void StageBench::FindMoves() {
    const std::string& attacker = m_stage->m_attacker->m_rig->m_superstar;
    // A rider with abilities offers only those, under their own ids; each must name a move that
    // exists, as its name is read below.
    if (const auto* own = AbilityFile::Get().abilities.Find(attacker))
        for (const auto& [id, record] : *own) m_known.push_back({id, FightMoves::Get().Find(record.move), record.kind});
    for (const FightMove& move : FightMoves::Get().GetAll()) {
        if (move.isReaction) m_reactions.push_back(move.name);
        // For riders without abilities, the first moves with a hit.
        if (m_known.size() < m_moves.size() && !AbilityFile::Get().abilities.Has(attacker) && move.hitTime >= 0)
            m_known.push_back({move.name, &move, AbilityBasicTypes::Melee});
    }
    // Every toggle needs a known move, or at() throws. Known moves beyond the number of toggles
    // can't be chosen.
    for (std::size_t i = 0; i < m_moves.size(); ++i)
        FindNamed<Label>(m_moves[i]->GetObject(), "Label").SetText(m_known.at(i).move->name);
}

void StageBench::MakeRigs() {
    Object& idle = GetWorld().NewObject("Ability", &GetObject());
    idle.SetActive(false); // inactive: the ability only keeps the offsets
    m_stage->m_ability = &idle.Add<MeleeAttack>();
    RiderRig& attacker = *m_stage->m_attacker->m_rig;
    m_offsetting = &GetObject().Add<TestCombatOffsetting>();
    m_offsetting->abilityObj = m_stage->m_ability;
    m_offsetting->m_holder = &attacker;
    m_offsetting->m_side = m_stage->Away();
    // All victims are registered with their sizes, so ChooseSize can look one up without building
    // anything anew.
    for (const auto& victim : m_stage->m_victims)
        m_offsetting->testingCharacters.push_back({.characterSize = SizeClassOf(victim->m_rig->m_superstar),
                                                   .characterTransform = &victim->GetObject(),
                                                   .character = victim->m_rig});
    Object& reacting = GetWorld().NewObject("Reactions", &GetObject());
    m_reacting = &reacting.Add<ReactionHandlerTest>();
    // This animator is separate from the rider's own and serves only to time the calls to
    // PlayMove.
    m_reacting->animator = &reacting.Add<Animator>();
    m_reacting->animator->SetController(ReactionHandlerTest::MakeController());
}

// Lets the attacker's hands and feet reach for the victim's bones during each move.
void StageBench::MakeReach() {
    RiderRig& attacker = *m_stage->m_attacker->m_rig;
    Posing& posing = attacker.m_model->Add<Posing>();
    posing.m_apply = [model = attacker.m_model](Posing& solved) { ReachFor(solved, *model); };
    m_reach = &GetObject().Add<TestIKPositioning>();
    m_reach->fbbik = &posing;
    m_reach->targetBoneRefs = m_stage->m_victim->m_rig;
    // A single set with a single target, which NextLimb, NextBone and ShowReach edit in place.
    m_reach->targets = {{"Tried", {{}}}};
    // The sliders are x, y and z in this order. There must be exactly three: names has no more,
    // and ShowReach reads all of them.
    for (std::size_t i = 0; i < m_place.size(); ++i) {
        constexpr const char* names[] = {"Right", "Up", "Forward"};
        m_place[i]->InitialiseMinMaxValue(-0.5f, 0.5f, {1, 1, 1, 1}, false);
        m_place[i]->InitialiseNameAndValues(names[i]);
        m_place[i]->m_onChange.Add(this, &StageBench::ShowReach);
    }
    ShowReach();
}

// ---- Moves.

const StageBench::Move& StageBench::GetMove() const { return m_known.at(SwitchBoard::GetChosen(m_moves)); }

void StageBench::ChooseMove() {
    const Move& chosen = GetMove();
    const FightMove& move = *chosen.move;
    BaseAttack& ability = *m_stage->m_ability;
    const std::string& attacker = m_stage->m_attacker->m_rig->m_superstar;
    // Offsets are loaded only when the ability changes, so values edited by hand survive when
    // ChooseSize calls this again. The comparison has to come before the id is overwritten.
    if (ability.abilityID != chosen.ability) ability.offsetValues = OffsetFile::Get().Find(attacker, chosen.ability);
    ability.abilityID = chosen.ability;
    ability.abilityType = chosen.kind;
    m_offsetting->reactionTriggerStr = move.reaction;
    m_offsetting->characterSize = SizeClassOf(m_stage->m_victim->m_rig->m_superstar);
    m_offsets->Show(*m_offsetting, attacker, move);
    // A negative throwTime means that the move throws nobody, and the text leaves that part out.
    const std::string thrown = move.throwTime < 0 ? "" : ", throws at " + Number(move.throwTime, "0.00");
    m_times->SetText("Hits at " + Number(move.hitTime, "0.00") + " s" + thrown + ",\nis over at " +
                     Number(move.seconds, "0.00") + " s");
}

// Also called for the toggle that is switched off.
void StageBench::ChooseSize() {
    const auto size = static_cast<CharacterSize>(SwitchBoard::GetChosen(m_sizes));
    // Once the victim has changed, the call for the other toggle finds the size already in place
    // and stops here.
    if (size == SizeClassOf(m_stage->m_victim->m_rig->m_superstar) || !m_offsetting->SizeAvailable(size)) return;
    // Must come before the victim is swapped, since it resets only the attacker and the current
    // victim.
    PutBack();
    const auto* target = m_offsetting->GetTargetCharacter(size);
    for (const auto& victim : m_stage->m_victims)
        if (victim->m_rig == target->character) m_stage->m_victim = victim;
    m_reach->targetBoneRefs = target->character;
    m_stage->LineUp();
    Ride(0);
    ShowReach();
    ChooseMove();
}

void StageBench::DoIt() {
    PutBack();
    m_performing = StartRoutine(Perform(GetMove().move->name));
}

// The bikes only ride during a move, as the road is not endless.
Routine StageBench::Perform(std::string move) {
    constexpr float Speed = 24; // metres a second
    Ride(Speed);
    // Runs on the stage, not on this component, so PutBack has to stop it there too.
    m_act = m_stage->StartRoutine(m_stage->Act(move));
    // A local copy keeps the awaited routine alive even if m_act is cleared meanwhile.
    const RoutineRef act = m_act;
    co_await act;
    Ride(0);
}

void StageBench::Ride(float speed) const {
    for (const auto& bike : {m_stage->m_attacker, m_stage->m_victim}) bike->m_speed = speed;
}

void StageBench::HoldStill() {
    PutBack();
    m_offsetting->StartOffsetting();
}

void StageBench::PutBack() {
    // Both routines end before anything is moved back, or they could go on posing the riders.
    // Perform then never reaches its own Ride(0), hence the one below.
    if (m_performing) StopRoutine(m_performing);
    if (m_act) m_stage->StopRoutine(m_act);
    m_performing = m_act = {};
    Ride(0);
    m_offsetting->MoveTargetToRealPosition();
    for (FightBike* bike : {m_stage->m_attacker.Get(), m_stage->m_victim.Get()}) {
        // Hips mark a rider that has a ragdoll at the moment; others skip this part.
        if (bike->m_ragdoll->GetHips()) {
            bike->Return();
            bike->m_ragdoll->DisableRagdoll();
        }
        bike->m_rig->MoveTo(nullptr, 0);
        bike->m_rig->Rest();
    }
}

// ---- Reactions.

void StageBench::NextReaction(int slot) {
    std::size_t& chosen = m_chosenReactions[slot];
    // Wraps around: with five reactions, 4 is followed by 0. The list must not be empty. This only
    // prepares the clip, and React plays it.
    chosen = (chosen + 1) % m_reactions.size();
    m_reactionTexts.at(static_cast<std::size_t>(slot))->SetText(m_reactions[chosen]);
    (slot == 0 ? m_reacting->reactionClip : m_reacting->reactionClip2) =
        ReactionHandlerTest::MakeClip(m_reactions[chosen]);
}

void StageBench::React(int slot) {
    // Set anew each time, as ChooseSize may have changed the victim.
    m_reacting->m_rider = m_stage->m_victim->m_rig;
    m_reacting->m_foe = m_stage->m_attacker->m_rig;
    if (slot == 0) m_reacting->AssignReactionClip1();
    else m_reacting->AssignReactionClip2();
}

// ---- Reaching.

void StageBench::NextLimb() {
    Effector& effector = m_reach->targets[0].targets[0].effector;
    // Releases the old limb while effector still names it.
    m_reach->fbbik->GetGoal(effector).positionWeight = 0;
    const Limb& now = LimbOf(effector);
    // Steps through the table and from its last entry, the left foot, back to the right hand.
    effector = (&now + 1 == std::end(Limbs) ? Limbs[0] : *(&now + 1)).effector;
    ShowReach();
}

void StageBench::NextBone() {
    IKTargets& bone = m_reach->targets[0].targets[0].targetBone;
    // None ends the cycle and is never chosen: the bone before it is followed by the first.
    bone = static_cast<IKTargets>((static_cast<int>(bone) + 1) % static_cast<int>(IKTargets::None));
    ShowReach();
}

void StageBench::ShowReach() {
    constexpr float Ready = 0.25f, Over = 0.9f; // parts of each of the animator's states
    IKTargetPosition& reach = m_reach->targets[0].targets[0];
    reach.offset = {m_place[0]->m_actualValue, m_place[1]->m_actualValue, m_place[2]->m_actualValue};
    m_reach->SetTargetsAtPosition(0);
    m_limbText->SetText(LimbOf(reach.effector).name);
    m_boneText->SetText(ToName(reach.targetBone));
    AnimStateCurves curves;
    // The reach is full from a quarter of the state to nine tenths: in a state of 2 seconds, from
    // 0.5 to 1.8. With the toggle off all curves stay empty, which means a weight of 0.
    if (m_reaches->m_isOn)
        curves.weightCurves[static_cast<std::size_t>(reach.effector)].keys = {{0, 0}, {Ready, 1}, {Over, 1}, {1, 0}};
    static const ControllerRef plain = FightMoves::Get().MakeController();
    // Each call changes a fresh copy, so behaviours with old curves don't pile up in the shared
    // controller.
    auto controller = std::make_shared<Controller>(*plain);
    for (Controller::State& state : controller->states)
        state.behaviours.push_back([curves] { return std::make_shared<TargetIKControllerTest>(curves); });
    m_stage->m_attacker->m_rig->m_animator->SetController(controller);
}

// As in pose files: from the centre of the bone, toward the foe, up and forward.
std::string StageBench::DescribePose() const {
    const IKTargetPosition& reach = m_reach->targets[0].targets[0];
    const Object* target = m_reach->fbbik->GetGoal(reach.effector).target;
    const Limb& limb = LimbOf(reach.effector);
    const RiderRig &attacker = *m_stage->m_attacker->m_rig, &victim = *m_reach->targetBoneRefs;
    const std::string bone = ToName(reach.targetBone);
    const Pose space = attacker.GetObject().GetWorldPose();
    const float side = m_stage->Away();
    // Both points are taken into the attacker's space, so their difference ignores where the bikes
    // stand. The sign of side turns x toward the foe: with a side of -1, an x of -0.20 becomes
    // 0.20, and the left limbs count as near.
    const Vec3 place =
        (space.ToLocal(target->GetWorldPose().position) - space.ToLocal(victim.FindMark(bone))) * Vec3(side, 1, 1);
    const bool isNear = limb.isRight == (side > 0),
               isHand = limb.effector == Effector::RightHand || limb.effector == Effector::LeftHand;
    const auto number = [](float value) { return " " + Number(value, "0.00"); };
    return std::string("\"") + (isNear ? "near" : "far") + (isHand ? "Hand" : "Foot") + "\": \"hold " + bone +
           number(place.x) + number(place.y) + number(place.z) + "\"";
}

void StageBench::OnFrame() {
    // Without m_reach there is no goal to describe yet.
    if (m_reach) m_poseText->SetText(m_reaches->m_isOn ? DescribePose() : "");
}

// Copies the pose even while the toggle is off and its text is hidden.
void StageBench::CopyPose() { SetClipboard(DescribePose()); }
