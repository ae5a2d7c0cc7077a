#pragma once
// Belongs on an InventryItem that stands for race cases: a tap opens their popup.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <string>

class InventoryItemRaceCase : public engine::Component {
public:
    HANDLERS(OnButtonClicked)
    std::string chestAssigned; // the kind of case, a chest_id
    void OnButtonClicked();
};
