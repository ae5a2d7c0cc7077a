#include "BackKeyHandler.h"

#include "ScreenController.h"
#include "engine/core/TemplateFile.h"
#include "engine/input/Input.h"
#include "game/audio/MasterAudioHelper.h"
#include "game/backend/ozyx/NetworkVerifier.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/popups/ToastMessage.h"
#include "game/shell/scenes/SceneController.h"

using namespace engine;

REGISTER_COMPONENT(BackKeyHandler)

namespace {
// Enter presses the first of these that a finger could: what ends a page, leads to a race, pays, ends a pause, opens a
// case or claims a reward, then a choice of riders, races or tracks, what makes a superstar stronger, a tap anywhere,
// and last what ends a film or closes a popup.
constexpr const char* WhateverLeadsOn = "Ok, Button1, Continue, Take, Miss, Stop, Later, Agree, Guest, Play, Ride, "
                                        "Race, Retry, Go, Campaign, OpenCampaign, OpenRace, Pay, Resume, Act, "
                                        "Collect, Claim, Day*, Tap, Player, Card, SingleChar, DoubleChar*, "
                                        "Train, Locked/Find, Ground, Skip, Panel/Close";
void Refuse() { ToastMessage::ShowHint("Back key not allowed"); }
} // namespace

void BackKeyHandler::OnCreate() {
    if (!ClaimInstance(Instance)) return;
    Input::Get().m_onBack.Add(this, &BackKeyHandler::HandleBackKey);
    Input::Get().BindKey("Return", WhateverLeadsOn);
}

void BackKeyHandler::HandleBackKey() {
    bool isTaken = false;
    OnBackAbove.Raise(isTaken);
    if (isTaken) return;
    if (!IS_BACK_KEY_AVAILABLE) return Refuse();
    MasterAudioHelper::PlaySound(GAME_SOUND::eBACK);
    if (!OzyX::NetworkVerifier::IsInternetAvailable()) return;
    if (PopupManager::Instance && PopupManager::Instance->OnBackKey()) return;
    ScreenController* screens = SceneController::Instance ? SceneController::Instance->screenController.Get() : nullptr;
    UIScreen* screen = screens ? screens->GetCurrentScreen() : nullptr;
    if (!screen || !screen->GetObject().IsActive()) return; // not displayed yet
    const bool isScreensOwn = screen->m_ignoreDeviceBackKey;
    const bool isHandled = screen->OnBackKey();
    if (!isScreensOwn) screens->OnBackKey();
    else if (!isHandled) Refuse();
}
