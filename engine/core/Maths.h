#pragma once
// Small mathematics that the whole game shares. Degrees, seconds, metres.
#include "Colour.h"
#include "Transform.h"

#include <glm/ext/vector_float2.hpp>
#include <glm/geometric.hpp>

#include <cstdint>
#include <vector>

namespace engine {

using Vec2 = glm::vec2;

constexpr float HalfTurn = 3.14159265f, FullTurn = 2 * HalfTurn; // radians

inline float Clamp01(float value) { return value < 0 ? 0 : value > 1 ? 1 : value; }
// The factor is limited to 0..1.
inline float Lerp(float from, float to, float factor) { return from + (to - from) * Clamp01(factor); }
Vec2 Lerp(Vec2 from, Vec2 to, float factor);
inline Vec3 Lerp(Vec3 from, Vec3 to, float factor) { return from + (to - from) * Clamp01(factor); }
Colour Lerp(const Colour& from, const Colour& to, float factor);
float LerpAngle(float from, float to, float factor);               // the shorter way round
Quat LerpRotation(const Quat& from, const Quat& to, float factor); // normalised linear
Quat Slerp(const Quat& from, const Quat& to, float factor);
Vec3 Slerp(Vec3 from, Vec3 to, float factor); // on the sphere

float MoveToward(float from, float to, float most); // never overshoots
Vec3 MoveToward(Vec3 from, Vec3 to, float most);
float MapRange(float value, float fromLow, float fromHigh, float toLow, float toHigh); // not limited
inline Vec3 Normalise(Vec3 v) {                                                        // zero stays zero
    const float length = glm::length(v);
    return length > 1e-9f ? v / length : Vec3(0);
}
float Angle(Vec3 a, Vec3 b); // 0..180
Quat AngleAxis(float degrees, Vec3 axis);
float WrapAngle(float degrees); // -180..180

struct Plane {
    Vec3 normal{0, 1, 0};
    float offset = 0;
    Plane() = default;                // the ground
    Plane(Vec3 a, Vec3 b, Vec3 c);    // normal (b - a) x (c - a)
    float Distance(Vec3 point) const; // positive on the normal's side
    Vec3 ClosestPoint(Vec3 point) const { return point - normal * Distance(point); }
};

// Linear between its keys, held beyond them. Without keys 0.
struct Curve {
    std::vector<Vec2> keys; // x ascending
    float At(float x) const;
};

// The game's random numbers; a seed repeats a run.
class Random {
public:
    static void Seed(std::uint64_t seed);
    static float Range(float low, float high); // both bounds possible
    static int Range(int low, int high);       // never `high`, and `low` when both are equal
    static float Value() { return Range(0.0f, 1.0f); }
};

} // namespace engine
