#pragma once
// Loads the sounds of the menus, of a race, of its mode and of its riders when they are needed.
#include "SoundBanks.h"

class CustomSoundBankLoader {
public:
    CommonBankInfo m_commonBankInfo;
    GameModeBankInfo m_gameModeSoundInfo;
    PlayerBankInfo m_playerSoundInfo;
    FIELDS(m_commonBankInfo, m_gameModeSoundInfo)

    // Loading or unloading a set twice does nothing: every home screen asks for the menu's set.
    void LoadMenuBankSet();
    void UnloadMenuBankSet();
    void LoadGameBankSet();
    void UnloadGameBankSet();
    void LoadRaceModeBank(RACE_MODE mode);
    void UnloadRaceModeBankSet(RACE_MODE mode);
    // Counted: two riders of one superstar share its set.
    void LoadPlayerBank(const std::string& playerName);
    void UnloadPlayerBankSet(const std::string& playerName);
    void LoadFTUEBankSet(); // the tutorial has no sounds of its own
    bool AnyBankLoading() const;

    void LoadBankSet(const SoundBankSet& set); // waits up to 2 seconds for its sounds
    void UnloadBankSet(const SoundBankSet& set);

private:
    void PrintLog(const std::string& log) const;
    bool m_isMenuBankLoaded = false, m_isGameBankLoaded = false, m_isRaceModeBankLoaded = false;
};
