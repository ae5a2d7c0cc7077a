#pragma once
// Presents an unlocked track: its custom data, or, in the tutorial, the first of all tracks.
#include "game/shell/screens/UIScreen.h"

class TrackCard;

class UINewTrackUnlock : public UIScreen {
public:
    engine::Ref<TrackCard> m_raceTrackImg;
    MORE_FIELDS(UIScreen, m_raceTrackImg)
    MORE_HANDLERS(UIScreen, OnContinueClicked)

    void OnContinueClicked();
    void OnEnable() override;
};
