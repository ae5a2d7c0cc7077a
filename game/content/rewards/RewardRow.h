#pragma once
// A reward as a row of cells. Its layout has the first cell, from which it makes the others.
// "Widgets/RewardRow" in a layout.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <vector>

struct RewardItem;
struct ShownReward;

class RewardRow : public engine::Component {
public:
    int m_most = 0;      // cells; 0 = as many as there are things
    float m_room = 0;    // a wider row shrinks to it; 0 = as wide as it likes
    float m_largest = 1; // how much a short row grows in its room
    FIELDS(("most", m_most), ("room", m_room), ("largest", m_largest))
    void Show(const std::vector<ShownReward>& rewards);
    void Show(const RewardItem& reward);
    void ShowOneByOne(const std::vector<ShownReward>& rewards); // with a sound for each

private:
    void FitIn(std::size_t count);
    engine::Routine PopUp(std::size_t count);
};
