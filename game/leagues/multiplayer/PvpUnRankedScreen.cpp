#include "PvpUnRankedScreen.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/audio/SoundController.h"

using namespace engine;

REGISTER_COMPONENT(PvpUnRankedScreen)
REGISTER_COMPONENT(TrackItem)

void TrackItem::TrackItemClicked() {
    if (!m_isLocked) GetObject().GetInParents<PvpUnRankedScreen>()->Race(*this);
}

void PvpUnRankedScreen::Race(TrackItem& card) {
    if (m_search.IsOn()) return;
    card.m_searching->SetActive(true);
    m_search.Start(card.m_trackdata, [shown = card.m_searching] {
        if (shown) shown->SetActive(false);
    });
    SoundController& sound = *SoundController::pInstance();
    sound.m_SoundHelper.SetBgMusicLogic(BGMusicType::MenuBgMusic, "Music Logic", 0.5f);
    sound.m_SoundHelper.SetBgMusicLogic(BGMusicType::CrowdBgMusic, "Crowd Parameter", 1);
    sound.m_SoundHelper.PlayOneShotSFX(sound.m_uiAudioEvents.ButtonRaceStart);
}
