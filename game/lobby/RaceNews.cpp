#include "RaceNews.h"

#include "game/backend/BackendDataManager.h"
#include "game/backend/ServerSidePlayerPref.h"
#include "game/shell/GameManager.h"
#include "game/shell/Utilities.h"
#include "game/shell/scenes/SceneController.h"
#include "game/shell/screens/ScreenController.h"
#include "game/tracks/TrackLayout.h"

#include <algorithm>

namespace {

constexpr const char *Modes = "ToldRaceModes", *Tracks = "ToldTracks"; // the player level up to which all are known

// What is unlocked at the first call counts as announced.
int GetTold(const char* kind) {
    ServerSidePlayerPref& kept = ServerSidePlayerPref::pInstance();
    if (kept.GetInt(kind) == 0) kept.SetInt(kind, BackendDataManager::GetScores().LEVEL);
    return kept.GetInt(kind);
}

// Finds the lowest level with news; 0 if there is none.
class Earliest {
public:
    explicit Earliest(const char* kind) : m_told(GetTold(kind)) {}
    bool Offer(int level) {
        const bool isNews = level > m_told && level <= BackendDataManager::GetScores().LEVEL;
        if (!isNews || (m_level > 0 && m_level <= level)) return false;
        return m_level = level, true;
    }
    int m_level = 0;

private:
    int m_told;
};

bool TellMode(const RaceManager::RaceList& races, bool isRanked) {
    GameManager& game = *GameManager::instance;
    Earliest next(Modes);
    for (std::size_t i = 0; i < races.size(); ++i)
        if (races[i]->m_isModeEnable && next.Offer(races[i]->GetRequiredLevel()))
            (isRanked ? game.currentIndexTobeUnlockRanked : game.currentIndexTobeUnlockUnranked) = static_cast<int>(i);
    if (next.m_level == 0) return false;
    RaceNews::MarkModeTold(next.m_level);
    SceneController::Instance->ShowScreen(eScreens::NewRaceModeUnlock);
    return true;
}

bool IsThere(const TrackData& track) {
    return HasTrackLayout(engine::ToName(Utilities::GetSceneForTrackNames(track.track_name)));
}

void TellTrack(const RaceManager::RaceList& races) {
    Earliest next(Tracks);
    const TrackData* found = nullptr;
    for (const auto& race : races)
        for (const TrackData& track : race->m_tracks)
            if (IsThere(track) && next.Offer(track.min_user_level)) found = &track;
    if (!found) return;
    ServerSidePlayerPref::pInstance().SetInt(Tracks, next.m_level);
    SceneController::Instance->ShowScreen(eScreens::TrackUnlockScreen);
    if (UIScreen* screen = ScreenController::Instance->GetScreen(eScreens::TrackUnlockScreen))
        screen->SetCustonData_1(*found);
}

} // namespace

void RaceNews::MarkModeTold(int level) {
    ServerSidePlayerPref& kept = ServerSidePlayerPref::pInstance();
    kept.SetInt(Modes, std::max(kept.GetInt(Modes), level));
}

void RaceNews::TellNext(const RaceManager::RaceList& races, bool isRanked) {
    if (!TellMode(races, isRanked)) TellTrack(races);
}
