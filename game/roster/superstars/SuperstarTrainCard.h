#pragma once
// One training card of the player's, to be picked for a training. "Prefabs/TrainCard" in a layout.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <functional>
#include <string>

class SuperstarTrainCard : public engine::Component {
public:
    engine::Ref<engine::Object> cardIcon, selectUI;
    FIELDS(cardIcon, selectUI)
    HANDLERS(onSelect)

    using Picked = std::function<void(int index, bool isSelected)>;
    void setValue(const std::string& card, int index, bool isSelected, Picked picked);
    void onSelect();

private:
    int m_index = 0; // of all cards
    bool m_isSelected = false;
    Picked m_picked;
};
