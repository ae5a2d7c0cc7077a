#include "TrackCard.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/backend/BackendDataManager.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/Utilities.h"
#include "game/tracks/TrackLayout.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(TrackCard)

namespace {

std::string LookOf(const std::string& timeOfDay) {
    if (timeOfDay == "night") return "skyNight";
    return timeOfDay == "dusk" ? "skyDusk" : "skyDay";
}

} // namespace

void TrackCard::Set(const TrackData& track) {
    m_trackdata = track;
    const std::string scene = ToName(Utilities::GetSceneForTrackNames(track.track_name));
    const bool isTooEarly = BackendDataManager::GetScores().LEVEL < track.min_user_level;
    m_isThere = HasTrackLayout(scene);
    m_isLocked = isTooEarly || !m_isThere;

    m_name->SetTerm(track.track_loc_name);
    m_sky->m_look = LookOf(track.time_of_day);
    m_photo->m_picture = nullptr; // the last track's
    GameManager::instance->m_imageDownloader.ShowIn(*m_photo, track.track_img);
    m_lock->SetActive(m_isLocked);
    if (isTooEarly)
        m_lockText->SetText(LocalizationUtility::GetTermValue("Available at player level") + " " +
                            std::to_string(track.min_user_level));
    else m_lockText->SetTerm("KEY_TRACK_SOON");
    m_map->GetObject().SetActive(m_isThere);
    if (m_isThere) DrawMap(scene);
}

// Seen from above, as large as the card allows.
void TrackCard::DrawMap(const std::string& scene) {
    Vec2 low{1e9f}, high{-1e9f};
    m_map->m_points.clear();
    for (const TrackPoint& point : LoadTrackLayout(scene).points) {
        const Vec2 place{point.z, -point.x}; // the track's length runs across the card
        low = {std::min(low.x, place.x), std::min(low.y, place.y)};
        high = {std::max(high.x, place.x), std::max(high.y, place.y)};
        m_map->m_points.push_back(place);
    }
    const Vec2 room = m_map->GetObject().Get<Rect>()->GetSize(), size = high - low;
    const float scale = std::min(room.x / size.x, room.y / size.y);
    for (Vec2& point : m_map->m_points) point = Vec2(0.5f) + (point - (low + high) * 0.5f) * scale / room;
}
