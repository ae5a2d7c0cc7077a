#pragma once
// Ranked races on a random open track: a frame jumps from card to card until it rests on one.
#include "TrackSelectScreen.h"
#include "game/lobby/TrackCard.h"

class PvpRankedRaceTracks : public TrackCard {
public:
    engine::Ref<engine::Object> m_border, m_chosen; // the frame, and its effect once it rests here
    MORE_FIELDS(TrackCard, m_border, m_chosen)
};

namespace engine {
class Button;
}

class PvpRankedRacesScreen : public TrackSelectScreen {
public:
    engine::Ref<engine::Button> m_playButton;
    engine::Ref<engine::Label> m_playText;
    MORE_FIELDS(TrackSelectScreen, m_playButton, m_playText)
    MORE_HANDLERS(TrackSelectScreen, PlayButtonPressed)

    void PlayButtonPressed();
    std::size_t GetRandFreeTrack() const; // 0 when none is open

    void OnEnable() override;
    void OnDisable() override;

private:
    void AssignSelectionBoarderRandom();
    void ActivateTrackSelectionAnim();
    void DelayPlayAction();
    void AcceptPlay(bool isReady);
    PvpRankedRaceTracks& GetCard(std::size_t index) const;

    std::size_t randomTrackNum = 0;
};
