#pragma once
// Three sliders that set where a move holds its victim, by the victim's size, and a button that saves it for the game.
#include "game/devtools/panels/ValueSet.h"

struct FightMove;
namespace Vask_Combat {
class TestCombatOffsetting;
}

class OffsetPanel : public engine::Component {
public:
    std::vector<engine::Ref<ValueSet>> m_rows; // toward the victim's bike, up, forward
    engine::Ref<engine::Label> m_title, m_note;
    engine::Ref<engine::Group> m_controls;
    FIELDS(m_rows, m_title, m_note, m_controls)
    HANDLERS(Save, Centre)

    // For the rig's ability and size. Moves that hold nobody have no offset, nor do medium riders, for whom moves are
    // made.
    void Show(Vask_Combat::TestCombatOffsetting& rig, const std::string& superstar, const FightMove& move);
    void Save();
    void Centre(); // sets the offset to 0
    void OnCreate() override;

private:
    void Take();
    void Say(const std::string& note) const;
    engine::Ref<Vask_Combat::TestCombatOffsetting> m_rig;
    std::string m_superstar;
};
