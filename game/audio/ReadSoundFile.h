#pragma once
// The tables of assets/sounds as records. Curves are lists of points: [[0, 1], [0.5, 0.2]].
#include "engine/core/Log.h"
#include "engine/core/Maths.h"
#include "engine/storage/GameFile.h"

template <>
inline void engine::ReadJson(const JsonIn& in, Curve& curve) {
    std::vector<std::vector<float>> points;
    ReadJson(in, points);
    curve.keys.clear();
    for (const auto& point : points) {
        if (point.size() != 2) in.Fail("a list of points [x, y]");
        curve.keys.push_back({point[0], point[1]});
    }
}

inline std::string SoundFolder() { return engine::GameFolder() + "assets/sounds/"; }

// A file that is missing or broken is reported and gives an empty record.
template <class T>
T ReadSoundFile(const std::string& name) {
    std::string fault;
    auto record = engine::TryGameFile<T>("assets/sounds/" + name, fault);
    if (!record) engine::LogError(fault);
    return record.value_or(T{});
}
