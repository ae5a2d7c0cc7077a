#pragma once
// One racer on the screens after a race: place, name, superstar, and either the race mode's statistics or the rewards.
// Its layouts are "Race/ResultRow" and "Race/RewardResultRow".
#include "RaceFigures.h"
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <optional>

namespace engine {
class Image;
class Label;
class Object;
} // namespace engine

class RewardRow;
class StarRow;
class Vehicle;
struct RewardItem;

class RaceResultRow : public engine::Component {
public:
    engine::Ref<engine::Label> plyerRank_Text, plyerName_Text, SuperStarName_Text;
    engine::Ref<engine::Image> superStarPic;
    engine::Ref<engine::Object> m_stripe, m_playerOutLineImage;
    engine::Maybe<StarRow> starsFilled;
    std::vector<engine::Ref<engine::Label>> m_figures;
    engine::Maybe<engine::Label> trophiesCount;
    engine::Maybe<RewardRow> rewardItemsHolder;
    FIELDS(plyerRank_Text, plyerName_Text, SuperStarName_Text, superStarPic, m_stripe, m_playerOutLineImage,
           starsFilled, m_figures, trophiesCount, rewardItemsHolder)

    void SetResult(int place, const Vehicle& racer); // from 1
    void ShowFigures(const RaceFigures& figures, const Vehicle& racer);
    void ShowTrophies(std::optional<int> trophies); // empty in races without trophies
    void ShowReward(const RewardItem* reward);      // null: none
};
