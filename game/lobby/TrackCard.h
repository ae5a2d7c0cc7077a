#pragma once
// A track of the chosen race type: its name, its shape from above, and the player level that opens it.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "game/records/TrackData.h"

namespace engine {
class Image;
class Label;
class Line;
class Shape;
} // namespace engine

class TrackCard : public engine::Component {
public:
    engine::Ref<engine::Label> m_name, m_lockText;
    engine::Ref<engine::Object> m_lock;
    engine::Ref<engine::Line> m_map;
    engine::Ref<engine::Shape> m_sky;
    engine::Ref<engine::Image> m_photo; // covers the sky, if the server has one
    FIELDS(m_name, m_lockText, m_lock, m_map, m_sky, m_photo)

    TrackData m_trackdata;
    bool m_isLocked = true, m_isThere = false; // the server may know tracks that this version of the game lacks

    void Set(const TrackData& track);

private:
    void DrawMap(const std::string& scene);
};
