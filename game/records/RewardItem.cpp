#include "RewardItem.h"

const std::vector<GameItem>& Items(const ItemList& list) {
    static const std::vector<GameItem> none;
    return list ? *list : none;
}
