#include "CustomSoundBankLoader.h"

#include "engine/audio/Audio.h"
#include "engine/core/Log.h"
#include "game/shell/Utilities.h"

#include <algorithm>

using namespace engine;

namespace {
constexpr double Patience = 2; // seconds: on a busy machine a race starts before its sounds are ready
}

const SoundBankSet* GameModeBankInfo::GetBankSet(RACE_MODE mode) const {
    const auto found = std::ranges::find(m_bankInfoList, mode, &RaceModeSoundBankInfo::m_modeName);
    return found == m_bankInfoList.end() ? nullptr : &found->_soundBankSet;
}

const SoundBankSet* PlayerBankInfo::GetBankSet(const std::string& playerName) const {
    const auto found = std::ranges::find(m_bankInfo, playerName, &PlayerSoundBankInfo::m_playerName);
    return found == m_bankInfo.end() ? nullptr : &found->_soundBankSet;
}

void CustomSoundBankLoader::LoadMenuBankSet() {
    if (!std::exchange(m_isMenuBankLoaded, true)) LoadBankSet(m_commonBankInfo.GetUIBankSet());
}
void CustomSoundBankLoader::UnloadMenuBankSet() {
    if (std::exchange(m_isMenuBankLoaded, false)) UnloadBankSet(m_commonBankInfo.GetUIBankSet());
}
void CustomSoundBankLoader::LoadGameBankSet() {
    if (!std::exchange(m_isGameBankLoaded, true)) LoadBankSet(m_commonBankInfo.GetGameBankSet());
}
void CustomSoundBankLoader::UnloadGameBankSet() {
    if (std::exchange(m_isGameBankLoaded, false)) UnloadBankSet(m_commonBankInfo.GetGameBankSet());
}

void CustomSoundBankLoader::LoadRaceModeBank(RACE_MODE mode) {
    if (std::exchange(m_isRaceModeBankLoaded, true)) PrintLog("The sounds of the last race mode are still loaded");
    if (const SoundBankSet* set = m_gameModeSoundInfo.GetBankSet(mode)) LoadBankSet(*set);
}
void CustomSoundBankLoader::UnloadRaceModeBankSet(RACE_MODE mode) {
    m_isRaceModeBankLoaded = false;
    if (const SoundBankSet* set = m_gameModeSoundInfo.GetBankSet(mode)) UnloadBankSet(*set);
}

void CustomSoundBankLoader::LoadPlayerBank(const std::string& playerName) {
    if (const SoundBankSet* set = m_playerSoundInfo.GetBankSet(playerName)) LoadBankSet(*set);
}
void CustomSoundBankLoader::UnloadPlayerBankSet(const std::string& playerName) {
    if (const SoundBankSet* set = m_playerSoundInfo.GetBankSet(playerName)) UnloadBankSet(*set);
}

void CustomSoundBankLoader::LoadFTUEBankSet() { PrintLog("The tutorial has no sounds of its own"); }
bool CustomSoundBankLoader::AnyBankLoading() const { return Audio::Get().IsLoading(); }

void CustomSoundBankLoader::LoadBankSet(const SoundBankSet& set) {
    PrintLog("Loading the sounds of " + set.m_setName);
    for (const std::string& bank : set.m_bankNameList)
        if (!Audio::Get().LoadBank(bank, set.m_preloadSamples)) {
            LogError("There is no sound bank called " + bank + "; the rest of " + set.m_setName + " is left out");
            break;
        }
    Audio::Get().WaitForBanks(Patience);
    PrintLog("Loaded the sounds of " + set.m_setName);
}

void CustomSoundBankLoader::UnloadBankSet(const SoundBankSet& set) {
    for (const std::string& bank : set.m_bankNameList) Audio::Get().UnloadBank(bank);
    PrintLog("Unloaded the sounds of " + set.m_setName);
}

void CustomSoundBankLoader::PrintLog(const std::string& log) const {
    if (Utilities::m_canDisplayLogs) LogInfo(log);
}
