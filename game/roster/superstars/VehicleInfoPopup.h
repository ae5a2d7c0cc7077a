/*
 * The references are filled in OnEnable, so a change of the selected superstar shows up when the
 * popup is next enabled, not while it is open.
 */
#pragma once
// Describes the selected superstar's bike: its class and its stats.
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
