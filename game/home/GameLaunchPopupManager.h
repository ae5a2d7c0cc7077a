#pragma once
// Popups that the home screen opens by itself, one a visit: a new level that has not been announced, or what it
// unlocks, the daily rewards on a day's first visit, and the starter pack once a run and a day.
class GameLaunchPopupManager {
public:
    static GameLaunchPopupManager& Instance();
    void ShowLaunchPopup();
    void ShowStarterPackPopup();

    bool m_popupShown = false;

private:
    int m_toldLevel = 0; // each once a run, even if claiming its reward fails
};
