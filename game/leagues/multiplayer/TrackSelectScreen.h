#pragma once
// What the ranked and the unranked choice of a track share: the race type with its possible rewards, a card for each
// of its tracks, and the search for opponents that follows.
#include "OpponentSearch.h"
#include "game/content/rewards/RewardRow.h"
#include "game/lobby/RaceModeSign.h"
#include "game/shell/screens/UIScreen.h"

#include <vector>

namespace engine {
class Image;
class Label;
} // namespace engine

class TrackCard;
struct RaceTypeData;

class TrackSelectScreen : public UIScreen {
public:
    engine::Ref<RaceModeSign> m_modeIcon;
    engine::Ref<engine::Image> m_modeImage;
    engine::Ref<engine::Label> m_modeName, m_description, m_playerCount;
    engine::Ref<RewardRow> m_rewards;
    engine::Ref<engine::Object> m_trackParent;
    std::string m_card; // template of a track's card
    MORE_FIELDS(UIScreen, m_modeIcon, m_modeImage, m_modeName, m_description, m_playerCount, m_rewards, m_trackParent,
                m_card)

    void OnEnable() override;
    void OnDisable() override;

protected:
    std::vector<engine::Ref<TrackCard>> tracksTrans; // in the order of the race type's tracks
    OpponentSearch m_search;

private:
    void ShowRewards(const RaceTypeData& race);
};
