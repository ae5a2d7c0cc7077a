#pragma once
// Plays one film over the menus; its id comes as the popup's custom data. Answers 0 at its end, also when it is
// skipped.
#include "Film.h"
#include "game/shell/popups/UiPopup.h"

namespace engine {
class Group;
}

class FilmStage;

class CutScenePopup : public UiPopup {
public:
    engine::Ref<engine::Label> m_caption;
    engine::Ref<engine::Group> m_curtain; // black, between shots of different places
    MORE_FIELDS(UiPopup, m_caption, m_curtain)
    MORE_HANDLERS(UiPopup, DisableParent, Skip)

    void DisableParent();
    void Skip();

    void OnEnable() override;
    void OnDisable() override;
    bool OnBackKey() override;

private:
    engine::Routine Play(Film film);
    engine::Routine Leave();

    engine::Ref<FilmStage> m_stage;
    bool m_isLeaving = false;
};
