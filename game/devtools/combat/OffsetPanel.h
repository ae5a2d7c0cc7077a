#pragma once
// Three sliders for where a move holds its victim, by the victim's size, and the button that gives it to the game.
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

    // Of the rig's ability and size. Moves that hold nobody have none, and neither have medium riders, whom moves are
    // written for.
    void Show(Vask_Combat::TestCombatOffsetting& rig, const std::string& superstar, const FightMove& move);
    void Save();
    void Centre(); // as without an offset
    void OnCreate() override;

private:
    void Take();
    void Say(const std::string& note) const;
    engine::Ref<Vask_Combat::TestCombatOffsetting> m_rig;
    std::string m_superstar;
};
