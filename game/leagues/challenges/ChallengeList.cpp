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
    FetchUsersSeasonProgressionManager::usersSeasonProgressionFetchedEvent.Hear(this, &ChallengeList::Refresh);
    Fill();
    const auto& season = BackendDataManager::instance->seasonStaticData;
    if (season) OzyXManager::instance->FetchUsersSeasonProgression(season->data.id);
}

// Cards keep their place while the player looks at them.
void ChallengeList::Refresh(const std::string&) {
    const Object& cards = m_cards->GetObject();
    if (cards.GetChildCount() != ChallengesManager::Instance->activeChallenges.size()) return Fill();
    for (std::size_t i = 0; i < cards.GetChildCount(); ++i) cards.GetChild(i).Get<ChallengeItem>()->Refresh();
}

void ChallengeList::Fill() {
    while (m_cards->GetObject().GetChildCount() > 0) GetWorld().Destroy(&m_cards->GetObject().GetChild(0));
    const ChallengesManager& manager = *ChallengesManager::Instance;
    auto order = manager.activeChallenges;
    const auto rank = [&](const std::shared_ptr<Challenge>& each) {
        if (m_showsGain) return manager.HasAdvanced(each) ? 0 : 1;
        return each->isCompleted && !each->isClaimed ? 0 : each->isClaimed ? 2 : 1;
    };
    std::ranges::stable_sort(order, {}, rank);
    for (const auto& each : order)
        GetWorld()
            .Instantiate(FindTemplate("Prefabs/ChallengeItem"), &m_cards->GetObject())
            ->Get<ChallengeItem>()
            ->Init(each, m_showsGain);
}
