#pragma once
// What the home screen offers by itself: the daily rewards on a day's first visit, and a pack of the store once a run
// and a day.
class GameLaunchPopupManager {
public:
    static GameLaunchPopupManager& Instance();
    void ShowLaunchPopup();
    void ShowStarterPackPopup();

    bool m_popupShown = false;
};
