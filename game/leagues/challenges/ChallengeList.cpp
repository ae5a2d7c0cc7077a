#include "ChallengeList.h"

#include "ChallengeItem.h"
#include "ChallengesManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/FetchUsersSeasonProgressionManager.h"
#include "game/backend/OzyXManager.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(ChallengeList)

void ChallengeList::OnEnable() {
    FetchUsersSeasonProgressionManager::usersSeasonProgressionFetchedEvent.Hear(this, &ChallengeList::RefreshWith);
    Fill(Choose());
    const auto& season = BackendDataManager::instance->seasonStaticData;
    if (season) OzyXManager::instance->FetchUsersSeasonProgression(season->data.id);
}

void ChallengeList::Show(Filter filter) {
    m_filter = std::move(filter);
    Refresh();
}

// Cards keep their place while the player looks at them.
void ChallengeList::Refresh() {
    const Challenges now = Choose();
    if (!std::ranges::is_permutation(now, m_shown)) return Fill(now);
    const Object& cards = m_cards->GetObject();
    for (std::size_t i = 0; i < cards.GetChildCount(); ++i) cards.GetChild(i).Get<ChallengeItem>()->Refresh();
}

ChallengeList::Challenges ChallengeList::Choose() const {
    const ChallengesManager& manager = *ChallengesManager::Instance;
    Challenges chosen;
    for (const auto& each : manager.activeChallenges)
        if (!m_filter || m_filter(*each)) chosen.push_back(each);
    const auto rank = [&](const std::shared_ptr<Challenge>& each) {
        if (each->CanBeCollected()) return 0;
        if (m_showsGain) return manager.HasAdvanced(each) ? 1 : 2;
        return each->isClaimed ? 2 : 1;
    };
    std::ranges::stable_sort(chosen, {}, rank);
    return chosen;
}

void ChallengeList::Fill(Challenges challenges) {
    GetWorld().DestroyChildren(m_cards->GetObject());
    m_shown = std::move(challenges);
    for (const auto& each : m_shown)
        GetWorld()
            .Instantiate(FindTemplate(m_card), &m_cards->GetObject())
            ->Get<ChallengeItem>()
            ->Init(each, m_showsGain);
}
