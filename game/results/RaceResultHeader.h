#pragma once
// The top of the screens after a race: the race, the player's place in it, and the player's level. Its layout is
// "Race/ResultHeader".
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Image;
class Label;
class Shape;
} // namespace engine

class RaceResultHeader : public engine::Component {
public:
    engine::Ref<engine::Label> m_place, m_suffix, m_level, m_experience;
    engine::Ref<engine::Shape> m_levelBar;
    engine::Ref<engine::Image> m_profilePic;
    engine::Ref<engine::Object> m_player;
    FIELDS(m_place, m_suffix, m_level, m_experience, m_levelBar, m_profilePic, m_player)

    void Show(float experience);
    void ShowPlace(int place);             // from 1
    void ShowExperience(float experience); // within the player's level
};
