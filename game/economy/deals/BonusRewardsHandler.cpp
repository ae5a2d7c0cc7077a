#include "BonusRewardsHandler.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Layouts.h"
#include "game/content/AssetDataManager.h"
#include "game/content/rewards/RewardList.h"
#include "game/progression/CharacterManager.h"
#include "game/progression/CurrencyDataManager.h"
#include "game/progression/GameItemCategory.h"
#include "game/progression/MySuperStar.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(BonusRewardsHandler)

namespace {

constexpr double FastPause = 0.1, SlowPause = 0.42, Brake = 1.22; // seconds from box to box; how they grow

// What was granted, then what was not: superstars, and currencies of other kinds.
std::vector<ShownReward> ListEntries(const RewardItem& granted) {
    std::vector<ShownReward> entries;
    for (const ShownReward& reward : ListRewards(granted)) entries = {reward};
    const auto& stars = CharacterManager::Instance().AllSuperStars();
    const auto addStar = [&] {
        if (!stars.empty())
            entries.push_back(
                {stars[static_cast<std::size_t>(Random::Range(0, static_cast<int>(stars.size())))]->m_characterId, 1,
                 TextureTypes::Inventory});
    };
    if (!granted.inventory) addStar();
    for (const GameItem& item : Items(granted.inventory))
        if (GameItemCategory::Instance().GetItemCategoryType(item.id) != GameItemCategory::CHARACTER) addStar();
    std::vector<eCurrencyTypes> excluded;
    for (const GameItem& item : Items(granted.currency))
        excluded.push_back(CurrencyDataManager::GetCurrencyType(item.id));
    for (const auto& currency : CurrencyDataManager::Instance().GetRandomCurrencyStructures(3, excluded))
        entries.push_back({currency.m_id, 1, TextureTypes::Currency});
    return entries;
}

} // namespace

void BonusRewardsHandler::InitReward(const RewardItem& granted) {
    const std::vector<ShownReward> entries = ListEntries(granted);
    const int count = static_cast<int>(entries.size());
    if (count == 0) return;
    for (std::size_t i = 0; i < m_list->m_boxes.size(); ++i) {
        const bool isOwn = static_cast<int>(i) < count;
        const std::size_t entry = isOwn ? i : static_cast<std::size_t>(Random::Range(std::min(1, count - 1), count));
        AssetDataManager::SetSprite(m_list->m_boxes[i]->GetObject().GetChild(0), entries[entry].id,
                                    entries[entry].kind);
    }
    m_state = State::Spinning;
    m_pause = FastPause;
    m_next = 0;
}

void BonusRewardsHandler::StopAnim() {
    if (m_state == State::Spinning) m_state = State::Stopping;
}

// Box by box, so that it neither depends on the frame rate nor misses its goal.
void BonusRewardsHandler::OnFrame() {
    const double now = GetWorld().m_time;
    if (m_state == State::Resting || now < m_next) return;
    const bool isThere = m_steps % static_cast<int>(m_list->m_boxes.size()) == 0;
    if (m_state == State::Stopping && isThere && m_pause >= SlowPause) {
        m_state = State::Resting;
        return animationStop.Raise();
    }
    if (m_state == State::Stopping) m_pause = std::min(SlowPause, m_pause * Brake);
    m_next = now + m_pause;
    ++m_steps;
    m_list->Move(1);
}
