#pragma once
// The screen of a running race: the player's card, place, laps and time, the nearest opponent, and the countdown.
#include "engine/interface/Elements.h"
#include "game/shell/screens/UIScreen.h"

class AllVehicleManager;
class IngameHUD;
class NumberSlotMachine;
class RaceModeSign;
class RacerCard;
class Vehicle;
namespace engine {
class WorldText;
}

class UiGameplay : public UIScreen {
public:
    static inline engine::Ref<UiGameplay> instance;

    engine::Ref<IngameHUD> m_ingameHUD;
    engine::Ref<engine::Object> countdownParent;
    engine::Ref<RacerCard> m_player, m_opponent;
    engine::Ref<engine::Icon> raceModeImage;
    engine::Ref<engine::Label> sideText_1, sideText_1_value, sideText_1_value_p2;
    engine::Ref<engine::Object> m_secondLine;
    engine::Ref<engine::Label> sideText_2, sideText_2_value;
    engine::Ref<engine::Label> lapTimeText;
    engine::Ref<engine::Object> m_moneyPanel; // Vault Run
    engine::Ref<NumberSlotMachine> playerCurrntMoneyText;
    engine::Ref<engine::Label> highestMoney;
    engine::Ref<engine::Shape> bleedingFeedbackImg;
    engine::Ref<engine::Object> m_tutorialParent; // the mode's start message
    engine::Ref<RaceModeSign> m_tutorialGenericImage;
    engine::Ref<engine::Object> m_healthDrainNotification, m_lastOnRoadNotification;
    engine::Ref<engine::Label> m_initialMsg, m_tutorial_SettingPromptText;
    engine::Ref<engine::Label> m_resumeCount;
    engine::Ref<engine::Object> m_devButton, m_devCanvas; // only the developers' bench shows them
    std::vector<engine::Ref<engine::Object>> m_figures;   // place, time and so on: hidden in a newcomer's first race
    MORE_FIELDS(UIScreen, m_ingameHUD, countdownParent, m_player, m_opponent, raceModeImage, sideText_1,
                sideText_1_value, sideText_1_value_p2, m_secondLine, sideText_2, sideText_2_value, lapTimeText,
                m_moneyPanel, playerCurrntMoneyText, highestMoney, bleedingFeedbackImg, m_tutorialParent,
                m_tutorialGenericImage, m_healthDrainNotification, m_lastOnRoadNotification, m_initialMsg,
                m_tutorial_SettingPromptText, m_resumeCount, m_figures, m_devButton, m_devCanvas)

    engine::Ref<engine::WorldText> opponentInGameName; // over the nearest one

    void DisableHUD(); // while a cinematic camera shows the race
    void EnableHUD();
    bool IsHUDDisabled() const { return isHUDDisabled; }
    bool OnBackKey() override;

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override; // also where nobody watches: it says which buttons can be pressed

private:
    void InitializeHUD();
    void SetUpRaceMode();
    void ChooseControls();
    void ShowStartMessage();
    void DisbleInitialMessage();
    void EnableCoutdownAnimation();
    void DisableCountdownAnimation();
    void HideCountdown();
    void CountIn(int count);
    void CountOn();
    void HealthDrainStarted(bool isOn);
    void DeactivatePlayerEvents();
    void OnPlayerChageHealth(float health);
    void OnPlayerArmorHealthChange(float armor);

    void UpdateHUD();
    void UpdatePlace();
    void ShowPlace(int place);
    void UpdateTimer();
    void WarnOfTime(bool isShort);
    void UpdateMoney();
    void UpdateOpponent();
    void UpdateBleeding();
    void PlaceOpponentName(const Vehicle* opponent);

    engine::Ref<AllVehicleManager> m_allvehicleManager;
    engine::Ref<Vehicle> m_vehicle, targetVehicle;
    bool m_isInitialized = false, isHUDDisabled = false, m_isTimeShort = false;
    int m_place = 0;
    int m_count = 0; // counts down after a pause
    double m_placeChangedAt = 0;
    double mTimeToDisableOpponentGO = 0; // game time of the opponent panel's last refresh
};
