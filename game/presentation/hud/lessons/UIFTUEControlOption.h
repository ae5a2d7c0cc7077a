#pragma once
// The player's buttons in the tutorial race: those of every race, but only what has been taught. A lesson darkens all
// but the one that it asks for.
#include "game/presentation/hud/UIInGameControlOptions.h"
#include "game/race/lessons/VEHICLE_FTUE_STATES.h"

class UIFTUEControlOption : public UIInGameControlOptions {
public:
    std::vector<engine::Ref<engine::Object>> m_groups, m_captions; // of the lessons, in their order
    engine::Ref<engine::Object> m_transperentTransform;            // darkens all other buttons
    MORE_FIELDS(UIInGameControlOptions, m_groups, m_captions, m_transperentTransform)

    void InitializeControls(IngameHUD& inGameHUD) override;
    void ChangeIngameFTUEState(VEHICLE_FTUE_STATES state, std::function<void()> callBackFromIngameFTUE);

    void OnRightPressPointerDown() override;
    void OnLefttPressPointerDown() override;
    void OnClickBoost() override;
    void OnClickKick() override;
    void OnClickAbility(int number) override; // only while its lesson has stopped the race
    void OnFrame() override;

private:
    void ShowGroups(std::size_t count);
    static void ShowCaption(engine::Object& caption, bool isShown);
    void Steered();
    void AnswerLesson();
    bool IsAsked(VEHICLE_FTUE_STATES state) const { return m_currentScreen == state && m_callBackFromIngameFTUE; }

    VEHICLE_FTUE_STATES m_currentScreen = VEHICLE_FTUE_STATES::eNONE;
    std::function<void()> m_callBackFromIngameFTUE;
};
