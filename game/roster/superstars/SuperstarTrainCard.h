#pragma once
// One of the player's training cards, to be picked for a training. Its layout is "Prefabs/TrainCard".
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
