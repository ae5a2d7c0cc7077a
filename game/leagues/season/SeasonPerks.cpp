/*
 * Lays out one card for each perk in the season data and draws them all again whenever a
 * progression arrives. Cards are added when needed and kept afterwards.
 */
#include "SeasonPerks.h"

#include "SeasonPerkItem.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/FetchUsersSeasonProgressionManager.h"

using namespace engine;

REGISTER_COMPONENT(SeasonPerks)

void SeasonPerks::OnEnable() {
    FetchUsersSeasonProgressionManager::usersSeasonProgressionFetchedEvent.Hear(this, &SeasonPerks::Refresh);
    Refresh();
}

void SeasonPerks::Refresh(const std::string&) {
    const BackendDataManager& data = *BackendDataManager::instance;
    // Without season data the count is 0, so the cards are hidden, not removed. Child 0 is the
    // pattern for copies and has to exist.
    const std::size_t count = data.seasonStaticData ? data.seasonStaticData->data.perks.size() : 0;
    while (GetObject().GetChildCount() < count) GetWorld().Copy(GetObject().GetChild(0), &GetObject());
    for (std::size_t i = 0; i < GetObject().GetChildCount(); ++i) {
        Object& card = GetObject().GetChild(i);
        card.SetActive(i < count);
        if (i < count) card.Get<SeasonPerkItem>()->Show(data.seasonStaticData->data.perks[i]);
    }
}
