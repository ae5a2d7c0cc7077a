#pragma once
// Unranked races: a tap on an open track starts the search for opponents.
#include "TrackSelectScreen.h"
#include "game/lobby/TrackCard.h"

class TrackItem;

class PvpUnRankedScreen : public TrackSelectScreen {
public:
    void Race(TrackItem& card);
};

class TrackItem : public TrackCard {
public:
    engine::Ref<engine::Object> m_searching; // shown while opponents are looked for
    MORE_FIELDS(TrackCard, m_searching)
    HANDLERS(TrackItemClicked)

    void TrackItemClicked();
};
