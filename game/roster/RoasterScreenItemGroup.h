#pragma once
// A row of superstar cards. Its layout has one card, from which it makes the others.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <memory>
#include <vector>

class MySuperStar;
class RoasterScreenItem;

class RoasterScreenItemGroup : public engine::Component {
public:
    FIELDS()
    int maxChildCount = 6;
    std::vector<engine::Ref<RoasterScreenItem>> rosterItems;

    void InitGroup(); // makes at least maxChildCount cards
    // Shows the stars from `first` on, one a card; cards without a star are hidden.
    void Fill(const std::vector<std::shared_ptr<MySuperStar>>& stars, std::size_t first, bool isSelectable);
};
