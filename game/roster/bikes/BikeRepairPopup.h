#pragma once
// Shows how far a bike is worn and repairs it: fully for gems, or partly for watching an advertisement.
#include "game/shell/popups/UiPopup.h"

#include <memory>

namespace engine {
class Button;
class Graphic;
} // namespace engine

class BikeHealthProgressBar;
class BikeStatBar;
class MySuperStar;

class BikeRepairPopup : public UiPopup {
public:
    engine::Ref<engine::Label> popupTitle, bikeTitle, bikeHealth, repairCostText, freeRepairButtonText;
    engine::Ref<engine::Object> bikeImage;
    engine::Ref<engine::Graphic> bikeRepairStatusIcon;
    engine::Ref<engine::Button> fullRepairButton, partialRepairButton;
    engine::Ref<BikeHealthProgressBar> bikeHealthProgressBar;
    engine::Ref<BikeStatBar> acceleration, topSpeed, handling;
    MORE_FIELDS(UiPopup, popupTitle, bikeTitle, bikeHealth, repairCostText, freeRepairButtonText, bikeImage,
                bikeRepairStatusIcon, fullRepairButton, partialRepairButton, bikeHealthProgressBar, acceleration,
                topSpeed, handling)
    MORE_HANDLERS(UiPopup, FullRepairPressed, FreeRepairPressed)

    // The source is where the player comes from, "Direct" or "Ingame".
    static void Show(std::shared_ptr<MySuperStar> superStar, const std::string& repair_Source);
    static bool IsTooWorn(const MySuperStar& superStar); // to race with
    static void CountRace();                             // for the report of the next repair
    void Init(std::shared_ptr<MySuperStar> superStar, bool isThisRefresh, const std::string& repair_Source);
    void FullRepairPressed();
    void FreeRepairPressed();

    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void ShowHealth(MySuperStar& superStar);
    void ShowStats();
    void ShowButtons();
    void Repair(const char* type); // "full" or "partial"
    void OnBikeRepairSuccess(int price);

    std::shared_ptr<MySuperStar> mySuperStar;
    int currencyUnits = 0; // of a full repair
    std::string currencyName, repairSource, initialBikePercentage;
    bool m_isByAdvertisement = false, m_isWaiting = false;
};
