#include "UiRaceModeUnlockedScreen.h"

#include "engine/core/TemplateFile.h"
#include "game/shell/scenes/SceneController.h"

REGISTER_COMPONENT(UiRaceModeUnlockedScreen)

void UiRaceModeUnlockedScreen::Continue() { SceneController::Instance->ShowScreen(eScreens::ChallengesProgressScreen); }
