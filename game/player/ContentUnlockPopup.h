#pragma once
// Announces what a new player level has unlocked: a campaign, multiplayer races, a race mode or the season.
#include "game/shell/popups/UiPopup.h"

#include "engine/graphics/Picture.h"

namespace engine {
class Icon;
class Image;
} // namespace engine

class ContentUnlockPopup : public UiPopup {
public:
    engine::Ref<engine::Image> m_image;
    engine::Ref<engine::Icon> m_symbol; // in place of a picture
    engine::Ref<engine::Label> m_headerText, m_nameText, m_descriptionText;
    MORE_FIELDS(UiPopup, m_image, m_symbol, m_headerText, m_nameText, m_descriptionText)
    MORE_HANDLERS(UiPopup, DisablePopup)

    static bool Announce(int level); // false if the level unlocks nothing

    void DisablePopup() { ButtonPressInvoke(0); }

private:
    struct News;
    static std::optional<News> FindNews(int level);
    void Show(const News& news);
};
