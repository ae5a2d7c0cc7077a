#pragma once
// The closed middle line of a road, with its width, slope and banking: what bodies, checkpoints and pictures of a
// track are built along.
#include "TrackLayout.h"
#include "engine/core/Maths.h"

class TrackLine {
public:
    explicit TrackLine(const TrackLayout& layout);

    // Everything wraps round: a place before the start is one before the end of the lap.
    float GetLength() const { return m_step * static_cast<float>(m_rows.size()); }
    engine::Vec3 At(float along, float right = 0) const; // on the surface
    engine::Vec3 Forward(float along) const;
    engine::Vec3 Right(float along) const; // on the surface, so it is banked
    engine::Vec3 Up(float along) const;
    float GetRoad(float along) const;                                     // from the middle to the kerb
    float GetWall(float along) const { return GetRoad(along) + m_verge; } // and to the wall
    float GetBend(float along) const;                                     // 1 / radius, positive to the right

    // The nearest place of the line to a point, heights ignored, and the distance to it.
    float FindNearest(engine::Vec3 point, float* distance = nullptr) const;

    // Rows of equal length. Strips of the road share them, or hairline gaps open in bends.
    int GetRowCount() const { return static_cast<int>(m_rows.size()); }
    float GetRowLength() const { return m_step; }

private:
    struct Row {
        engine::Vec3 position{0};
        float bank = 0, road = 0;
    };
    Row Blend(float along) const;

    std::vector<Row> m_rows;
    float m_step = 2;
    float m_verge = 0;
};

// A ramp's solid shape: a slope up to its top edge, a steeper one down behind it, and sloped shoulders on both sides:
// a bike that clips an upright side is thrown over. Left first.
struct RampShape {
    RampShape(const TrackLine& line, const TrackRampData& ramp);
    engine::Vec3 foot[2], top[2], behind[2];
};
