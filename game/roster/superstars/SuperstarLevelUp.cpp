/*
 * Runs the screen after an upgrade in two phases: a celebration on the stage, then a panel of
 * counted changes. OnEnable starts the first and arms two triggers for EnablePanel, the end of the
 * animation and a timer; a tap can call it as well. Whichever comes first opens the panel, and the
 * others find it open and do nothing. The derived screens supply the rows through ListChanges, and
 * OnDisable takes both triggers back.
 */
#include "SuperstarLevelUp.h"

#include "engine/core/World.h"
#include "engine/interface/Rect.h"
#include "game/audio/SoundController.h"
#include "game/progression/CharacterManager.h"
#include "game/roster/SuperstarPlate.h"
#include "game/roster/stage/CenterBikeHandler.h"
#include "game/roster/stage/MainMenu3dController.h"
#include "game/shell/GameManager.h"

using namespace engine;

namespace {

constexpr double LongestShow = 4;                // seconds until the panel appears, even if no animation ends
constexpr double FirstCount = 0.35, Pause = 0.2; // seconds before the power counts up, and between rows

// Close by, left of the panel.
UICamera_Anim_Variables LeftOfThePanel() {
    // On a 16:9 canvas the first offset is 0.9 * 1.78 - 0.6, about 1; on a 4:3 canvas it is 0.6.
    return {.positionOffset = {0.9f * Canvas::Width() / Canvas::Height() - 0.6f, -0.05f, 0.5f}, .moveInstantly = false};
}

} // namespace

void SuperstarLevelUp::OnEnable() {
    // Must be hidden first, as EnablePanel does nothing while the panel is active.
    mainPanel->SetActive(false);
    m_headline->SetActive(true);
    const auto& display = CenterBikeHandler::instance();
    display->AnimationEnds = IfAlive(this, [this] { EnablePanel(); });
    display->EnablePlayerBike(true, CharacterUIStates::Upgrade);
    if (const auto& stage = MainMenu3dController::Instance) {
        stage->AnimateCamera(LeftOfThePanel());
        stage->Gleam();
    }
    SoundController& sound = *SoundController::pInstance();
    sound.m_SoundHelper.PlayOneShotSFX(sound.m_uiAudioEvents.Upgrade);
    Invoke(&SuperstarLevelUp::EnablePanel, LongestShow);
}

void SuperstarLevelUp::OnDisable() {
    CancelInvoke(&SuperstarLevelUp::EnablePanel);
    CenterBikeHandler::instance()->AnimationEnds = nullptr;
    if (const auto& stage = MainMenu3dController::Instance) stage->MoveCameraToDefaultPosition(false);
}

void SuperstarLevelUp::EnablePanel() {
    if (!GetObject().IsActive() || mainPanel->IsActive()) return;
    const auto star = CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId);
    // Without a superstar there is nothing to count, so the screen moves on.
    if (!star) return onClickContinueButton();
    mainPanel->SetActive(true);
    m_headline->SetActive(false);
    CenterBikeHandler::instance()->SwitchPlayerState(CharacterUIStates::Idle);
    m_plate->Show(*star);
    ShowChanges(*star);
}

int SuperstarLevelUp::GetPowerBefore() const { return CharacterManager::Instance().LastQualityLevelComponet.Power; }

void SuperstarLevelUp::ShowChanges(MySuperStar& star) {
    double delay = FirstCount;
    powerLevel->setValue({"POWER", GetPowerBefore(), star.GetCurrentPower(), {.icon = "muscle", .colour = "gold"}},
                         delay);
    const std::vector<LevelUpRow> rows = ListChanges(star);
    while (m_rows->GetChildCount() < rows.size()) GetWorld().Copy(m_rows->GetChild(0), m_rows);
    for (std::size_t i = 0; i < m_rows->GetChildCount(); ++i) {
        Object& row = m_rows->GetChild(i);
        row.SetActive(i < rows.size());
        // The pause is added before the call, so the rows start at 0.55, 0.75 and 0.95 seconds and
        // so on.
        if (i < rows.size()) row.Get<LevelUpComponent>()->setValue(rows[i], delay += Pause);
    }
}
