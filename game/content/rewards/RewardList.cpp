#include "RewardList.h"

#include "game/progression/CharacterManager.h"
#include "game/progression/CurrencyDataManager.h"
#include "game/progression/GameItemCategory.h"
#include "game/shell/LocalizationUtility.h"

#include <algorithm>

namespace {

std::string GetPurpose(const ShownReward& item) {
    switch (item.kind) {
    case TextureTypes::Currency: return engine::ToName(CurrencyDataManager::GetCurrencyType(item.id));
    case TextureTypes::Inventory: return GameItemCategory::Instance().GetItemCategoryType(item.id);
    case TextureTypes::Lootbox: return "CASE";
    default: return item.id; // ENERGY, XP, TROPHY, FLAGS
    }
}

} // namespace

std::vector<ShownReward> ListRewards(const RewardItem& reward, int multiplier) {
    std::vector<ShownReward> list;
    const auto add = [&](const ItemList& items, TextureTypes kind, int times) {
        for (const GameItem& item : Items(items)) list.push_back({item.id, item.units * times, kind});
    };
    add(reward.inventory, TextureTypes::Inventory, multiplier); // superstars, which must not stand behind all the coins
    add(reward.currency, TextureTypes::Currency, multiplier);
    add(reward.energy, TextureTypes::Energy, multiplier);
    add(reward.score, TextureTypes::Score, multiplier);
    add(reward.lootbox, TextureTypes::Lootbox, 1);
    return list;
}

std::optional<ShownReward> FindBest(const RewardItem& reward) {
    const auto things = ListRewards(reward);
    for (const TextureTypes kind : {TextureTypes::Lootbox, TextureTypes::Score, TextureTypes::Inventory,
                                    TextureTypes::Energy, TextureTypes::Currency}) {
        const auto found = std::ranges::find(things, kind, &ShownReward::kind);
        if (found != things.end()) return *found;
    }
    return {};
}

std::string GetItemName(const std::string& id) {
    const auto star = CharacterManager::Instance().GetMySuperStar(id);
    return LocalizationUtility::GetTermValue(star ? star->m_displayName : id);
}

std::string GetItemNote(const ShownReward& item) {
    return "<b>" + GetItemName(item.id) + "</b>\n" + LocalizationUtility::GetTermValue("WHATFOR_" + GetPurpose(item));
}
