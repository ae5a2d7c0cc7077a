#pragma once
// The scene of a film: the place of a shot, six riders on its road, and the camera.
#include "Film.h"
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

#include <memory>

class TrackLine;
struct TrackRampData;

class FilmStage : public engine::Component {
public:
    FilmStage();
    ~FilmStage() override;
    // Keeps the place of the previous shot if it is the same; building another one takes a moment.
    void Show(const FilmShot& shot);
    bool IsShotOver() const { return m_time >= m_shot.m_seconds; }

    void OnPause(bool isPaused) override { m_isPaused = isPaused; } // nobody sees it
    void OnFrame() override;
    void OnDestroy() override;

private:
    void GoTo(const std::string& place);
    void HirePack();
    void MoveRiders();
    void MoveCamera();
    engine::Vec3 Find(const FilmPlace& place) const;
    float FindLeap(float along, float speed) const; // height above the road

    FilmShot m_shot;
    float m_time = 0; // of the shot
    bool m_isPaused = false;
    std::string m_place;
    std::unique_ptr<TrackLine> m_line; // null in the garage
    std::vector<TrackRampData> m_ramps;
    engine::Ref<engine::Object> m_scene, m_pack, m_eye;
};
