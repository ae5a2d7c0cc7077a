#pragma once
// The selected superstar's bike: what kind it is, and how it rides.
#include "game/shell/popups/GenericInfoPopUp.h"

class BikeStatBar;

class VehicleInfoPopup : public GenericInfoPopUp {
public:
    engine::Ref<engine::Label> headingTxt, descriptionTxt;
    engine::Ref<engine::Object> bikeImg;
    engine::Ref<BikeStatBar> accelerationFillerImg, topSpeedFillerImg, handlingFillerImg;
    MORE_FIELDS(GenericInfoPopUp, headingTxt, descriptionTxt, bikeImg, accelerationFillerImg, topSpeedFillerImg,
                handlingFillerImg)
    MORE_HANDLERS(GenericInfoPopUp)
    void OnEnable() override;
};
