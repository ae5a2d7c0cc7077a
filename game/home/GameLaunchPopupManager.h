#pragma once
// What the home screen shows by itself, one after another: a new level that has not been told of, the daily rewards on
// a day's first visit, and a pack of the store once a run and a day.
class GameLaunchPopupManager {
public:
    static GameLaunchPopupManager& Instance();
    void ShowLaunchPopup();
    void ShowStarterPackPopup();

    bool m_popupShown = false;

private:
    bool m_hasToldLevel = false; // should its claim fail, it is not told again and again
};
