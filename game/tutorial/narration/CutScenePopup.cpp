#include "CutScenePopup.h"

#include "FilmStage.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Tween.h"
#include "game/audio/SoundController.h"

using namespace engine;

REGISTER_COMPONENT(CutScenePopup)

namespace {

constexpr double Fade = 0.25; // seconds

void SetMusic(float value) {
    SoundController::pInstance()->m_SoundHelper.SetBgMusicLogic(BGMusicType::MenuBgMusic, "Cutscene", value);
}

} // namespace

void CutScenePopup::OnEnable() {
    const auto* id = std::any_cast<std::string>(&myCustonData);
    const Film* film = id ? FindFilm(*id) : nullptr;
    SetMusic(1);
    m_caption->SetText("");
    m_curtain->m_alpha = 1;
    m_isLeaving = false;
    m_stage = &GetWorld().NewObject("FilmStage").Add<FilmStage>();
    StartRoutine(Play(film ? *film : Film{}));
}

void CutScenePopup::OnDisable() {
    StopAllRoutines();
    SetMusic(0);
    if (m_stage) GetWorld().Destroy(&m_stage->GetObject());
}

Routine CutScenePopup::Play(Film film) {
    std::string place;
    co_await NextFrame(); // the caller is still setting up the popup
    for (const FilmShot& shot : film.m_shots) {
        if (shot.m_scene != place) {
            Tween::Alpha(m_curtain->GetObject(), 1, Fade);
            co_await Seconds(Fade);
        }
        m_stage->Show(shot);
        m_caption->SetTerm(shot.m_caption);
        if (shot.m_scene != place) Tween::Alpha(m_curtain->GetObject(), 0, Fade);
        place = shot.m_scene;
        co_await Until([this] { return m_stage->IsShotOver(); });
    }
    DisableParent();
}

void CutScenePopup::DisableParent() { ButtonPressInvoke(0); }

void CutScenePopup::Skip() {
    if (m_isLeaving) return;
    m_isLeaving = true;
    StopAllRoutines();
    StartRoutine(Leave());
}

bool CutScenePopup::OnBackKey() {
    Skip();
    return true;
}

Routine CutScenePopup::Leave() {
    Tween::Alpha(m_curtain->GetObject(), 1, Fade);
    co_await Seconds(DoublePress); // its second half isn't meant for the menu behind
    DisableParent();
}
