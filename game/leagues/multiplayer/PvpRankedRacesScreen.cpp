/*
 * Draws a track at random and starts the search for opponents on it. A play press, by the player
 * or by a timer, sets off a chain of delayed calls: the frame jumps between open cards, comes to
 * rest, and then the search begins. randomTrackNum carries the drawn card from step to step. The
 * play button stays off during the draw and the search, and a failure gives it back; leaving the
 * screen cancels the calls still pending.
 */
#include "PvpRankedRacesScreen.h"

#include "engine/core/Maths.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/audio/SoundController.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/tutorial/FTUEManager.h"

using namespace engine;

REGISTER_COMPONENT(PvpRankedRaceTracks)
REGISTER_COMPONENT(PvpRankedRacesScreen)

namespace {

constexpr double LookSeconds = 1;                                   // at the tracks, before the draw
// Counted from the press: the frame jumps every 0.1 seconds, rests after 1 and the search starts
// after 2.
constexpr double JumpSeconds = 0.1, RestsAfter = 1, RacesAfter = 2; // of the frame

void PlayAt(const Object& card) {
    SoundController& sound = *SoundController::pInstance();
    sound.m_SoundHelper.PlayOneShotSFX(sound.m_commonAudioEvents.randomTrackSelection, &card);
}

} // namespace

void PvpRankedRacesScreen::OnEnable() {
    // The base class goes first, as the lines below depend on the cards in tracksTrans.
    TrackSelectScreen::OnEnable();
    randomTrackNum = 0;
    AcceptPlay(!tracksTrans.empty());
    // The draw starts by itself. After a race that could not start the player decides when to try again.
    const bool isNew = !GamePlayDataManager::Instance().m_matchMakingData && !FTUEManager::IsTutorialOn();
    if (isNew && !tracksTrans.empty()) Invoke(&PvpRankedRacesScreen::PlayButtonPressed, LookSeconds);
}

void PvpRankedRacesScreen::OnDisable() {
    // Without a method named it drops the whole chain, so no jump or search starts after the
    // player has left.
    CancelInvoke();
    TrackSelectScreen::OnDisable();
}

void PvpRankedRacesScreen::AcceptPlay(bool isReady) {
    m_playButton->SetInteractable(isReady);
    m_playText->SetTerm(isReady ? "HOME_PLAY" : "KEY_FINDING_RACERS");
}

// The index must be valid and the card a PvpRankedRaceTracks; otherwise at() or the cast throws.
PvpRankedRaceTracks& PvpRankedRacesScreen::GetCard(std::size_t index) const {
    return dynamic_cast<PvpRankedRaceTracks&>(*tracksTrans.at(index));
}

void PvpRankedRacesScreen::PlayButtonPressed() {
    SoundController& sound = *SoundController::pInstance();
    sound.m_SoundHelper.SetBgMusicLogic(BGMusicType::CrowdBgMusic, "Crowd Parameter", 1);
    sound.m_SoundHelper.PlayOneShotSFX(sound.m_uiAudioEvents.ButtonRaceStart);
    AcceptPlay(false);
    // The player may press before the timer does; the pending automatic press would otherwise
    // start a second draw.
    CancelInvoke(&PvpRankedRacesScreen::PlayButtonPressed);
    // Locked cards count here as well. With a single card there is nothing to jump between: it is
    // marked with no delay and the search follows after 1 second instead of 2.
    const bool hasChoice = tracksTrans.size() > 1;
    AssignSelectionBoarderRandom();
    if (hasChoice) Invoke(&PvpRankedRacesScreen::AssignSelectionBoarderRandom, JumpSeconds, JumpSeconds);
    Invoke(&PvpRankedRacesScreen::ActivateTrackSelectionAnim, hasChoice ? RestsAfter : 0);
    Invoke(&PvpRankedRacesScreen::DelayPlayAction, hasChoice ? RacesAfter : RestsAfter);
}

std::size_t PvpRankedRacesScreen::GetRandFreeTrack() const {
    std::vector<std::size_t> open;
    for (std::size_t i = 0; i < tracksTrans.size(); ++i)
        if (!tracksTrans[i]->m_isLocked) open.push_back(i);
    // Draws a place in the list of open cards, not a card number: with cards 0, 2 and 3 open,
    // place 1 means card 2. If all are locked it falls back to card 0.
    return open.empty() ? 0 : open[static_cast<std::size_t>(Random::Range(0, static_cast<int>(open.size())))];
}

void PvpRankedRacesScreen::AssignSelectionBoarderRandom() {
    // The old frame goes off before the new one comes on. The same card may be drawn twice in a
    // row, and in the other order it would lose its frame.
    GetCard(randomTrackNum).m_border->SetActive(false);
    randomTrackNum = GetRandFreeTrack();
    GetCard(randomTrackNum).m_border->SetActive(true);
    PlayAt(GetCard(randomTrackNum).GetObject());
}

void PvpRankedRacesScreen::ActivateTrackSelectionAnim() {
    // Stops the jumps first, so the card marked here is also the one that DelayPlayAction races
    // on.
    CancelInvoke(&PvpRankedRacesScreen::AssignSelectionBoarderRandom);
    GetCard(randomTrackNum).m_chosen->SetActive(true);
    PlayAt(GetCard(randomTrackNum).GetObject());
}

void PvpRankedRacesScreen::DelayPlayAction() {
    // Serves both a track that is not there and a failed search: it clears the marks and lets the
    // player press again. The next press draws anew.
    const auto giveBack = [this] {
        GetCard(randomTrackNum).m_border->SetActive(false);
        GetCard(randomTrackNum).m_chosen->SetActive(false);
        AcceptPlay(true);
    };
    if (!GetCard(randomTrackNum).m_isThere) return giveBack();
    // On success the search itself opens the next screen, so only failure needs handling here.
    m_search.Start(GetCard(randomTrackNum).m_trackdata, giveBack);
}
