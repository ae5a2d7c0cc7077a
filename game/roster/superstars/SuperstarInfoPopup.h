/*
 * Declares a popup that fetches its superstar itself when it is enabled, so a caller passes none
 * in.
 */
#pragma once
// The selected superstar's biography.
#include "game/roster/SuperstarPlate.h"
#include "game/shell/popups/GenericInfoPopUp.h"

class SuperstarInfoPopup : public GenericInfoPopUp {
public:
    engine::Ref<SuperstarPlate> m_plate; // name, class, stars and power
    engine::Ref<engine::Object> characterImage;
    // Their text comes from terms built on the superstar's short name, except signatureMoveTxt,
    // which takes an ability's name.
    engine::Ref<engine::Label> heightTxt, weightTxt, hometownTxt, factionTxt, titleTxt, signatureMoveTxt,
        careerHighlightsTxt, bioTxt;
    MORE_FIELDS(GenericInfoPopUp, m_plate, characterImage, heightTxt, weightTxt, hometownTxt, factionTxt, titleTxt,
                signatureMoveTxt, careerHighlightsTxt, bioTxt)
    MORE_HANDLERS(GenericInfoPopUp)
    void OnEnable() override;
};
