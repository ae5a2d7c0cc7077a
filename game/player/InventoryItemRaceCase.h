#pragma once
// On an InventryItem: a race case that was granted and waits to be opened.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <string>

class InventoryItemRaceCase : public engine::Component {
public:
    HANDLERS(OnButtonClicked)
    std::string chestAssigned; // its kind
    void OnButtonClicked();
};
