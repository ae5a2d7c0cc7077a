#include "FTUEMainMenuHandler.h"

#include "UIFTUEMainMenu.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/screens/ScreenController.h"
#include "game/shell/screens/UIHUD.h"
#include "game/tutorial/FTUEManager.h"

#include <optional>

using namespace engine;

REGISTER_COMPONENT(FTUEMainMenuHandler)

namespace {

using State = eFTUEMainMainuStates;
using Arrow = eArrowDirection;
using SavePoint = FTUEManager::eSavePoints;

constexpr double PressSeconds = 2, Patience = 4;

struct Step {
    std::string_view place;   // the screen or popup that it belongs to
    std::string_view control; // the name of the control to press; "Back" is in the top bar
    Arrow arrow;
    const char* told = nullptr; // what analytics is told when it is pressed
    std::optional<bool> isBackAllowed = {};
};

// In the order of the states.
constexpr Step Steps[] = {
    {"HomeScreen", "Superstars", Arrow::topLeft, "Click_Roster"},
    {"SuperstarRoasterScreen", "Upgrade", Arrow::bottomRight, "Click_Upgrade"},
    {"SuperstarScreen", "Train", Arrow::topLeft, "Click_Train"},
    {"SuperstarTrainingScreen", "Card1", Arrow::bottomRight, "Click_Add_Trainingcard"},
    {"SuperstarTrainingScreen", "Train", Arrow::topLeft, "Click_Levelup"},
    {"SuperstarTrainingLevelUpScreen", "Continue", Arrow::topLeft, "Click_Levelup_Complete(Training)"},
    {"SuperstarScreen", "Ability", Arrow::bottomleft, "Click_Ability", false},
    {"AbilityInfoPopup", "Upgrade", Arrow::bottomleft, "Click_Ability_Upgrade"},
    {"", "", Arrow::topLeft},
    {"SuperstarAbilityLevelUpScreen", "Continue", Arrow::topLeft},
    {"SuperstarTrainingScreen", "Back", Arrow::bottomRight, "Click_Back", true},
    {"SuperstarScreen", "Back", Arrow::bottomRight, nullptr, true},
    {"SuperstarRoasterScreen", "Back", Arrow::bottomRight, "Click_Back2", true},
    {"HomeScreen", "Play", Arrow::topLeft, nullptr, false},
    {"PVPScreen", "Play", Arrow::topLeft},
    {"PVPRankedModesScreen", "Card", Arrow::bottomRight},
    {"PVPRankedTrackSelectScreen", "Play", Arrow::topLeft, "Click_Play"},
    {"SuperstarSelectScreen", "Card", Arrow::bottomRight, "Click_Select_Superstar"},
    {"SuperstarSelectScreen", "Race", Arrow::bottomleft, "Click_Race"},
};
const Step& StepOf(State state) { return Steps[static_cast<std::size_t>(state)]; }

// The step that follows once a screen has been open for some seconds. The first row that fits counts.
struct Way {
    std::string_view place;
    double seconds;
    State from, to;
};
constexpr Way Ways[] = {
    {"SuperstarRoasterScreen", 0.2, State::backClickSuperstarScreen, State::backClickRosterScreen},
    {"SuperstarRoasterScreen", 0.2, State::roasterClick, State::superstarUpgradeClick},
    {"SuperstarScreen", 0.3, State::abilityLevelUpContinue, State::backClickSuperstarScreen},
    {"SuperstarScreen", 0.3, State::superstarUpgradeClick, State::trainClick},
    {"SuperstarScreen", 0.3, State::backClickTrainingScreen, State::abilityClick},
    {"SuperstarTrainingScreen", 0.5, State::trainClick, State::trainningKitAddClick},
    {"SuperstarTrainingLevelUpScreen", 0.2, State::levelUpClick, State::levelUpCompleteContinueClick},
    {"AbilityInfoPopup", 0.5, State::abilityClick, State::abilityUpgradeClick},
    {"SuperstarAbilityLevelUpScreen", 0.5, State::abilityUpgradeClick, State::abilityLevelUpContinue},
    {"SuperstarSelectScreen", 0.2, State::leagueTrailClick, State::superStarClick},
    {"PVPRankedTrackSelectScreen", 0.2, State::raceClick, State::leagueTrailPlayClick},
};

SavePoint GetSavePoint() { return FTUEManager::Instance->m_currentSavePoint; }

// What receives touches: the popup on top, else the screen. Null while screens change.
Object* FindTop() {
    if (const auto& popups = PopupManager::Instance; popups->IsPopup()) {
        const UiPopup* popup = popups->GetCurrentPopup();
        return popup ? &popup->GetObject() : nullptr;
    }
    const UIScreen* screen = ScreenController::Instance->GetCurrentScreen();
    return screen && screen->GetObject().IsActive() ? &screen->GetObject() : nullptr;
}

Control* FindControl(const Object& object, std::string_view name) {
    if (!object.IsActiveSelf()) return nullptr;
    if (object.m_name == name)
        if (Control* control = object.Get<Control>()) return control;
    for (std::size_t i = 0; i < object.GetChildCount(); ++i)
        if (Control* found = FindControl(object.GetChild(i), name)) return found;
    return nullptr;
}

void Tell(State state) {
    const char* value = StepOf(state).told;
    if (!value) return;
    const bool isFirstWay = state == State::roasterClick || state == State::trainClick;
    if (isFirstWay || GetSavePoint() == SavePoint::FTUE_INGAME_END) AnalyticsHandlerHelper::FTUE_Savepoint_3(value);
    else if (state == State::backClickTrainingScreen || GetSavePoint() == SavePoint::FTUE_MAIN_MENU_CHARECTER_TRAINED)
        AnalyticsHandlerHelper::FTUE_Savepoint_4(value);
}

} // namespace

void FTUEMainMenuHandler::OnCreate() { Instance = this; }

void FTUEMainMenuHandler::OnStart() {
    m_uiFTUEMainmnuScript->m_onPressed.Add(this, &FTUEMainMenuHandler::OnPressed);
    if (!FTUEManager::IsPointingTheWay()) return;
    const bool isTrained = GetSavePoint() == SavePoint::FTUE_MAIN_MENU_CHARECTER_TRAINED;
    ChangeMainMenuFTUEState(isTrained ? State::roasterClick : State::homeScreenPlayClick);
}

void FTUEMainMenuHandler::ChangeMainMenuFTUEState(State a_state) {
    m_currentState = a_state;
    m_lostFor = m_restUntil = 0;
    if (const auto isAllowed = StepOf(a_state).isBackAllowed) FTUEManager::m_isBackKeyAllowed = *isAllowed;
    if (a_state == State::levelUpClick) FTUEManager::Instance->PassStage(SavePoint::FTUE_MAIN_MENU_CHARECTER_TRAINED);
}

void FTUEMainMenuHandler::OnFrame() {
    UIFTUEMainMenu& pointer = *m_uiFTUEMainmnuScript;
    if (!FTUEManager::IsPointingTheWay()) return pointer.RemoveExtra();
    const double now = GetWorld().m_time;
    const Object* top = FindTop();
    const std::string place = top ? top->m_name : "";
    if (place != m_place) {
        m_place = place;
        m_placeSince = now;
    }
    Advance();
    Control* target = now < m_restUntil ? nullptr : FindTarget();
    if (!target) pointer.RemoveExtra();
    else if (target != pointer.m_temp) pointer.ShowFTUE(*target, StepOf(m_currentState).arrow);
    if (target) m_lostFor = 0;
    else if (!PopupManager::Instance->IsPopup()) m_lostFor += GetWorld().m_frameSeconds; // popups can be closed
    if (m_lostFor > Patience) FTUEManager::m_isBackKeyAllowed = true; // so that the player is not stuck
}

void FTUEMainMenuHandler::Advance() {
    const double seconds = GetWorld().m_time - m_placeSince;
    if (m_place == "HomeScreen") {
        if (m_currentState != State::roasterClick && m_currentState != State::homeScreenPlayClick && seconds >= 0.2)
            ChangeMainMenuFTUEState(State::homeScreenPlayClick);
    } else if (m_place == "CampaignModeScreen") {
        return End(); // Play was pressed before the arrow was there
    } else if (m_place == "PVPRankedModesScreen") {
        if (m_currentState != State::leagueTrailClick) ChangeMainMenuFTUEState(State::leagueTrailClick);
    }
    for (const Way& way : Ways) {
        if (way.place != m_place || way.from != m_currentState || seconds < way.seconds) continue;
        const bool isTrained = GetSavePoint() == SavePoint::FTUE_MAIN_MENU_CHARECTER_TRAINED;
        return ChangeMainMenuFTUEState(way.to == State::trainClick && isTrained ? State::abilityClick : way.to);
    }
}

Control* FTUEMainMenuHandler::FindTarget() const {
    const Step& step = StepOf(m_currentState);
    const Object* top = FindTop();
    if (!top || top->m_name != step.place) return nullptr;
    Control* control = FindControl(step.control == "Back" ? UIHUD::Instance->GetObject() : *top, step.control);
    return control && control->CanBePressed() ? control : nullptr;
}

void FTUEMainMenuHandler::OnPressed() {
    m_lostFor = 0;
    m_restUntil = GetWorld().m_time + PressSeconds; // then it may point there again
    Tell(m_currentState);
    if (m_currentState == State::homeScreenPlayClick) return End();
    SwitchToNext();
}

// After the steps that open no other screen.
void FTUEMainMenuHandler::SwitchToNext() {
    switch (m_currentState) {
    case State::trainningKitAddClick: return ChangeMainMenuFTUEState(State::levelUpClick);
    case State::levelUpCompleteContinueClick: return ChangeMainMenuFTUEState(State::backClickTrainingScreen);
    case State::abilityUpgradeCloseClick: return ChangeMainMenuFTUEState(State::abilityLevelUpContinue);
    case State::superStarClick: return ChangeMainMenuFTUEState(State::raceClick);
    default: return;
    }
}

void FTUEMainMenuHandler::End() {
    FTUEManager& tutorial = *FTUEManager::Instance;
    tutorial.m_isFTUEEnable = tutorial.m_isMainMenuFTUEEnable = false;
    tutorial.SetCurrentSavePoint(SavePoint::FTUE_FINISH);
    AnalyticsHandlerHelper::Campaign_FTUE("Click_Play");
}
