#pragma once
// Tests moves on the FightStage by hand: the attacker's own moves on victims of each size, at any speed, with the place
// where they hold the victim; reactions; and limbs that reach for a bone, with the text for a pose that does the same.
//     ./play --scene FightStage --attacker MORTVALE --bench
#include "TestIKPositioning.h"
#include "engine/core/Fields.h"
#include "engine/interface/Elements.h"
#include "game/combat/BaseAttack.h"

class FightStage;
class OffsetPanel;
class ValueSet;
namespace Vask_Combat {
class ReactionHandlerTest;
class TestCombatOffsetting;
} // namespace Vask_Combat

class StageBench : public engine::Component {
public:
    using Toggles = std::vector<engine::Ref<engine::Toggle>>;
    Toggles m_moves, m_sizes; // one of each is on
    engine::Ref<engine::Label> m_times, m_limbText, m_boneText, m_poseText;
    std::vector<engine::Ref<engine::Label>> m_reactionTexts; // one a slot
    engine::Ref<ValueSet> m_speed;
    std::vector<engine::Ref<ValueSet>> m_place; // from the bone, in its space
    engine::Ref<engine::Toggle> m_reaches;
    engine::Ref<OffsetPanel> m_offsets;
    FIELDS(m_moves, m_sizes, m_times, m_limbText, m_boneText, m_poseText, m_reactionTexts, m_speed, m_place, m_reaches,
           m_offsets)
    HANDLERS(ChooseMove, ChooseSize, DoIt, HoldStill, PutBack, NextLimb, NextBone, ShowReach, CopyPose, NextReaction,
             React)

    void ChooseMove();
    void ChooseSize();
    void DoIt();
    void HoldStill(); // keeps the victim where the move holds it
    void PutBack();
    void NextLimb();
    void NextBone();
    void ShowReach();
    void CopyPose();
    void NextReaction(int slot);
    void React(int slot);

    void OnStart() override;
    void OnFrame() override; // updates the text for the pose

private:
    struct Move {
        std::string ability;
        const FightMove* move;
        Vask_Combat::AbilityBasicTypes kind;
    };
    void FindMoves();
    void MakeRigs();
    void MakeReach();
    const Move& GetMove() const;
    engine::Routine Perform(std::string move);
    void Ride(float speed) const;
    std::string DescribePose() const;

    engine::Ref<FightStage> m_stage;
    std::vector<Move> m_known; // the attacker's
    std::vector<std::string> m_reactions;
    std::size_t m_chosenReactions[2] = {0, 1};
    engine::Ref<Vask_Combat::TestCombatOffsetting> m_offsetting;
    engine::Ref<Vask_Combat::TestIKPositioning> m_reach;
    engine::Ref<Vask_Combat::ReactionHandlerTest> m_reacting;
    engine::RoutineRef m_performing, m_act;
};
