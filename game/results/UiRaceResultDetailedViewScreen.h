#pragma once
// The race's rewards for all racers, and the player's progress to the next level.
#include "game/shell/screens/UIScreen.h"

class AllVehicleManager;
class RaceResultHeader;
class Vehicle;

class UiRaceResultDetailedViewScreen : public UIScreen {
public:
    engine::Ref<RaceResultHeader> m_header;
    engine::Ref<engine::Object> raceResultItemsHolder, m_trophyColumn;
    MORE_FIELDS(UIScreen, m_header, raceResultItemsHolder, m_trophyColumn)
    MORE_HANDLERS(UIScreen, ContinueButtonPressed)

    void ContinueButtonPressed();

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    engine::Routine AddRows();
    void AddRow(int place, const Vehicle& racer);

    engine::Ref<AllVehicleManager> allVehicleManager;
    float xpLerpTime = 0; // 0..1 from the old experience to the new
    int m_place = 0;      // the player's
};
