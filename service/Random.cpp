#include "Random.h"

#include <algorithm>
#include <random>

namespace service {

std::size_t Random(std::size_t count) {
    static std::mt19937 source(std::random_device{}()); // events run one after the other
    return std::uniform_int_distribution<std::size_t>(0, count - 1)(source);
}

void Add(ItemList& items, const GameItem& more) {
    if (!items) items.emplace();
    const auto known = std::ranges::find(*items, more.id, &GameItem::id);
    if (known == items->end()) items->push_back(more);
    else known->units += more.units;
}

void Add(RewardItem& reward, const RewardItem& more) {
    for (ItemList RewardItem::* kind :
         {&RewardItem::inventory, &RewardItem::currency, &RewardItem::energy, &RewardItem::lootbox, &RewardItem::score})
        for (const GameItem& item : Items(more.*kind)) Add(reward.*kind, item);
}

} // namespace service
