#pragma once
// Leads a newcomer through the menus, one step after the other. It looks what is on the screen and points at what the
// step asks for; while that is missing or can't be pressed it points at nothing, and after a moment lets him go.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <string>

namespace engine {
class Control;
}

class UIFTUEMainMenu;

enum class eFTUEMainMainuStates : int {
    roasterClick,
    superstarUpgradeClick,
    trainClick,
    trainningKitAddClick,
    levelUpClick,
    levelUpCompleteContinueClick,
    abilityClick,
    abilityUpgradeClick,
    abilityUpgradeCloseClick,
    abilityLevelUpContinue,
    backClickTrainingScreen,
    backClickSuperstarScreen,
    backClickRosterScreen,
    homeScreenPlayClick,
    pvpScreenPlayClick,
    leagueTrailClick,
    leagueTrailPlayClick,
    superStarClick,
    raceClick
};

class FTUEMainMenuHandler : public engine::Component {
public:
    static inline engine::Ref<FTUEMainMenuHandler> Instance; // of the menu that is open

    engine::Ref<UIFTUEMainMenu> m_uiFTUEMainmnuScript;
    FIELDS(m_uiFTUEMainmnuScript)

    eFTUEMainMainuStates m_currentState = eFTUEMainMainuStates::roasterClick;
    void ChangeMainMenuFTUEState(eFTUEMainMainuStates a_state);

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void Advance();
    engine::Control* FindTarget() const;
    void OnPressed();
    void SwitchToNext();
    void End();

    std::string m_place;     // the name of the screen or popup on top
    double m_placeSince = 0; // game seconds
    double m_lostFor = 0;    // seconds without anything to point at
    double m_restUntil = 0;  // a press takes a moment to show what it brings
};
