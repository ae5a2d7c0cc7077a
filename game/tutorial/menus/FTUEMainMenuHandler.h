#pragma once
// Guides a new player through the menus step by step, by pointing at the control to press next. While that is missing
// or disabled it points at nothing, and after some seconds it allows the back key.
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
    double m_restUntil = 0;  // game seconds; after a press it points at nothing for a moment
};
