#pragma once
// The button of the season pass in every menu. With the pass it only says that it is active.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Button;
class Icon;
class Label;
} // namespace engine

class GetSesonPass : public engine::Component {
public:
    engine::Ref<engine::Button> m_openSeasonPassPanel;
    engine::Ref<engine::Icon> m_battlePassImage; // grey until the player's level opens the season
    engine::Ref<engine::Label> m_activeOrBuyText;
    FIELDS(m_openSeasonPassPanel, m_battlePassImage, m_activeOrBuyText)
    HANDLERS(OpenSeasonPassScreen)

    void OpenSeasonPassScreen();
    void OnEnable() override;

private:
    void Refresh();
    void Refresh(const std::string&) { Refresh(); }
};
