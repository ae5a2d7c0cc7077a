#include "UIFTUEControlOption.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/interface/Tween.h"
#include "engine/storage/Preferences.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/audio/SoundController.h"
#include "game/backend/BackendDataManager.h"
#include "game/combat/Character.h"
#include "game/content/StoryPicture.h"
#include "game/presentation/hud/IngameHUD.h"
#include "game/race/AllVehicleManager.h"
#include "game/race/lessons/FTUEInGameHandler.h"
#include "game/tutorial/FTUEManager.h"

using namespace engine;
using enum VEHICLE_FTUE_STATES;

REGISTER_COMPONENT(UIFTUEControlOption)

namespace {

constexpr float UsedAlpha = 0.35f;

VEHICLE_FTUE_STATES LessonOf(int ability) { return ability == 0 ? eABILITY_1 : eABILITY_2; }

// Reports to the server, in the first race only.
void ReportLastLesson() {
    const auto& data = BackendDataManager::instance;
    if (FTUEInGameHandler::Instance && data && data->playerProfileData.data.ftue_stage == 1)
        FTUEInGameHandler::Instance->SetStatus(FTUEManager::Instance->m_currentStage);
}

} // namespace

void UIFTUEControlOption::InitializeControls(IngameHUD& inGameHUD) {
    UIInGameControlOptions::InitializeControls(inGameHUD);
    for (const auto& caption : m_captions) FindNamed<Image>(*caption, "Horn").m_picture = StoryPictureOf("HORN");
    ChangeIngameFTUEState(eNONE, nullptr);
    // Invisible but active: players who try the keys at once can steer.
    m_groups.front()->SetActive(true);
    Tween::Alpha(*m_groups.front(), 0, 0);
}

void UIFTUEControlOption::ShowGroups(std::size_t count) {
    for (std::size_t i = 0; i < m_groups.size(); ++i) m_groups[i]->SetActive(i < count);
}

void UIFTUEControlOption::ShowCaption(Object& caption, bool isShown) {
    caption.SetActive(isShown);
    Object& arrow = FindNamed(caption, "Arrow");
    Tween::Cancel(arrow);
    arrow.Get<Rect>()->m_scale = Vec2(1);
    if (isShown) Tween::Scale(arrow, Vec2(1.4f), 0.3, {.ease = Ease::InOutQuad, .repeats = -1, .isBackAndForth = true});
}

void UIFTUEControlOption::ChangeIngameFTUEState(VEHICLE_FTUE_STATES state,
                                                std::function<void()> callBackFromIngameFTUE) {
    m_currentScreen = state;
    m_callBackFromIngameFTUE = std::move(callBackFromIngameFTUE);
    const auto lesson = static_cast<std::size_t>(state); // counted from 1
    ShowGroups(lesson);
    for (std::size_t i = 0; i < m_captions.size(); ++i) ShowCaption(*m_captions[i], i + 1 == lesson);
    m_transperentTransform->SetActive(state != eNONE);
    if (state == eNONE) return;
    SoundController::pInstance()->m_SoundHelper.PlayVoiceOver("event:/Commentary Events/Lessons/" + ToName(state),
                                                              true);
    constexpr std::size_t Last = 1000;
    m_transperentTransform->SetSiblingIndex(Last);
    Object& asked = *m_groups.at(lesson - 1);
    asked.SetSiblingIndex(Last);
    Tween::Alpha(asked, 1, 0);
    if (state == eABILITY_2) ReportLastLesson();
}

// The opponent may get out of reach just as the lesson stops the race: its button must stay enabled.
void UIFTUEControlOption::OnFrame() {
    for (std::size_t i = 0; i < abilityBtns.size(); ++i)
        if (IsAsked(LessonOf(static_cast<int>(i)))) abilityBtns[i]->SetState(AbilityButtonState::Normal);
}

// Ends the lesson, and already shows the buttons of the next one.
void UIFTUEControlOption::AnswerLesson() {
    for (const auto& caption : m_captions) ShowCaption(*caption, false);
    m_transperentTransform->SetActive(false);
    // Fades the used button, to leave the attention to the next one.
    if (m_currentScreen != eTURN)
        Tween::Alpha(*m_groups.at(static_cast<std::size_t>(m_currentScreen) - 1), UsedAlpha, 1);
    if (m_currentScreen == eTURN) ShowGroups(2);
    if (m_currentScreen == eKICK) ShowGroups(m_groups.size());
    if (const auto callback = std::exchange(m_callBackFromIngameFTUE, nullptr)) callback();
    Input::Get().PressHeld(); // the question lay above the steering buttons
}

// ---- What the player presses.

void UIFTUEControlOption::Steered() {
    if (IsAsked(eTURN)) AnswerLesson();
    constexpr const char* IsReported = "IsClickDirectionFTUEDone";
    if (!FTUEManager::IsAt(FTUEManager::eSavePoints::FTUE_LOGIN_COMPLETE) || Preferences::Get().GetInt(IsReported) != 0)
        return;
    Preferences::Get().SetInt(IsReported, 1);
    AnalyticsHandlerHelper::Campaign_FTUE("Click_Direction");
}

void UIFTUEControlOption::OnRightPressPointerDown() {
    UIInGameControlOptions::OnRightPressPointerDown();
    Steered();
}

void UIFTUEControlOption::OnLefttPressPointerDown() {
    UIInGameControlOptions::OnLefttPressPointerDown();
    Steered();
}

void UIFTUEControlOption::OnClickBoost() {
    if (!IsAsked(eBOOST)) return;
    UIInGameControlOptions::OnClickBoost();
    AnswerLesson();
    AnalyticsHandlerHelper::Campaign_FTUE("Click_Nitrous");
}

void UIFTUEControlOption::OnClickKick() {
    if (!IsAsked(eKICK)) return;
    UIInGameControlOptions::OnClickKick();
    AnswerLesson();
    AnalyticsHandlerHelper::Campaign_FTUE("Click_Kick");
}

void UIFTUEControlOption::OnClickAbility(int number) {
    if (!IsAsked(LessonOf(number))) return;
    UIInGameControlOptions::OnClickAbility(number);
    AnswerLesson(); // even if the move fails: the lesson asks again, and the race never stays stopped
    AnalyticsHandlerHelper::Campaign_FTUE(number == 0 ? "Click_Ability_One" : "Click_Ability_Two");
}
