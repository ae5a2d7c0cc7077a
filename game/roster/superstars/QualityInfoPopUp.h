#pragma once
// All qualities that the selected superstar can have.
#include "game/shell/popups/GenericInfoPopUp.h"

class QualityInfoPopUp : public GenericInfoPopUp {
public:
    engine::Ref<engine::Object> qualityBlocks; // the rows, copied from the first
    MORE_FIELDS(GenericInfoPopUp, qualityBlocks)
    MORE_HANDLERS(GenericInfoPopUp)
    void OnEnable() override;
};
