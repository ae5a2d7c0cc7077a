#pragma once
// The card of a racer before the race: who rides, for whom, how strong. A blank one invites to choose a superstar.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <memory>

namespace engine {
class Icon;
class Label;
class Rect;
class Shape;
} // namespace engine

class MySuperStar;
class StarRow;
struct MatchedPlayersData;

class MatchMakingScreenItem : public engine::Component {
public:
    engine::Ref<engine::Label> m_superstarName, m_playerName, m_level, m_power, m_trainingLevel;
    engine::Ref<engine::Object> m_profilePic, m_defaultPic, m_classIcon, m_classColour, m_seasonPass, m_bossMarker,
        m_powerObject;
    engine::Ref<StarRow> m_stars;
    engine::Ref<engine::Icon> m_bikeHealth;
    engine::Ref<engine::Shape> m_background;
    engine::Maybe<engine::Rect> m_parentRect; // what is scaled; its own without one
    FIELDS(m_superstarName, m_playerName, m_level, m_power, m_trainingLevel, m_profilePic, m_defaultPic, m_classIcon,
           m_classColour, m_seasonPass, m_bossMarker, m_powerObject, m_stars, m_bikeHealth, m_background, m_parentRect)
    HANDLERS(OnClick_SelectSuperStar, OnClick_UpgradeSuperStar)

    bool m_isSelection = false; // a click opens the campaign's choice of superstars

    // The last two parameters matter in the campaign only.
    void Init(const MatchedPlayersData& racer, bool a_isOverrideSelection = false, bool a_isBossOpponent = false,
              bool a_showOtherUI = true);
    void InitBlank(bool a_showOtherUI);
    void ShowOtherUI(bool a_show);
    void SetScale(float a_value);
    void OnClick_SelectSuperStar();
    void OnClick_UpgradeSuperStar(bool a_isBikeRepair);

    void OnEnable() override;

private:
    void ShowBike(MySuperStar& star);
    std::shared_ptr<MySuperStar> m_superStar;
};
