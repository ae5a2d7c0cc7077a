#include "ChallengeProgressStatus.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/shell/SceneController.h"

REGISTER_COMPONENT(ChallengeProgressStatus)

void ChallengeProgressStatus::ViewAll() {
    ButtonClicked("View All Challenges");
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::SeasonChallengesScreen);
    ButtonPressInvoke(0);
}
