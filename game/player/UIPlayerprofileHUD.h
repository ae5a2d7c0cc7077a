#pragma once
// The player's badge on the top bar: name, level and the progress to the next one.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Image;
class Label;
class Shape;
} // namespace engine

class UIPlayerprofileHUD : public engine::Component {
public:
    engine::Ref<engine::Label> hud_playerLevel_Text, hud_playerXP_Text, hud_playerName_Text;
    engine::Ref<engine::Shape> progressBar;
    engine::Maybe<engine::Image> m_portrait; // of the selected superstar
    FIELDS(hud_playerLevel_Text, hud_playerXP_Text, hud_playerName_Text, progressBar, m_portrait)
    HANDLERS(GoToProfilePopup)

    void GoToProfilePopup();
    void OnUserNameUpdated(const std::string& updatedName);
    void OnEnable() override;

private:
    void ShowLevel();
    engine::Routine ShowPortrait();
};
