#include "TrackSelectScreen.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "game/content/rewards/RewardList.h"
#include "game/content/rewards/RewardRow.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/lobby/RaceModePicture.h"
#include "game/lobby/TrackCard.h"
#include "game/shell/LocalizationUtility.h"

#include <algorithm>

using namespace engine;

namespace {

// Adds each item once, and at most three for a rank.
void Collect(const ItemList& list, TextureTypes kind, std::vector<ShownReward>& rewards) {
    constexpr std::size_t Most = 3;
    const auto& items = Items(list);
    for (std::size_t i = 0; i < std::min(items.size(), Most); ++i)
        if (std::ranges::find(rewards, items[i].id, &ShownReward::id) == rewards.end())
            rewards.push_back({items[i].id, items[i].units, kind});
}

} // namespace

void TrackSelectScreen::OnEnable() {
    const GamePlayDataManager& next = GamePlayDataManager::Instance();
    if (!next.m_currentRaceType) return;
    const RaceTypeData& race = *next.m_currentRaceType;
    m_modeIcon->Show(next.m_selectedRaceMode);
    m_modeImage->m_picture = PictureOf(next.m_selectedRaceMode);
    m_modeName->SetTerm(race.m_name);
    m_description->SetTerm(race.m_description);
    m_playerCount->SetText(LocalizationUtility::GetTermValue("PLAYERS:") + " " +
                           std::to_string(race.m_number_of_players));

    GetWorld().DestroyChildren(*m_trackParent);
    tracksTrans.clear();
    for (const TrackData& track : race.m_tracks) {
        TrackCard& card = *GetWorld().Instantiate(FindTemplate(m_card), m_trackParent)->Get<TrackCard>();
        card.Set(track);
        tracksTrans.emplace_back(&card);
    }
    ShowRewards(race);
}

void TrackSelectScreen::ShowRewards(const RaceTypeData& race) {
    std::vector<ShownReward> rewards, chests;
    for (const RaceReward& reward : race.m_rewards) {
        Collect(reward.m_fix_rewards.currency, TextureTypes::Currency, rewards);
        Collect(reward.m_fix_rewards.lootbox, TextureTypes::Lootbox, chests);
    }
    rewards.insert(rewards.end(), chests.begin(), chests.end());
    m_rewards->Show(rewards);
}

void TrackSelectScreen::OnDisable() { m_search.Cancel(); }
