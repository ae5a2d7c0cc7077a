// How props break: small parts such as planks and legs stay whole, large ones are torn between their triangles.
#include "PropLook.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <algorithm>
#include <array>
#include <map>
#include <numeric>

using namespace engine;

namespace {

constexpr std::size_t MostPieces = 9;
constexpr float LargePart = 0.6f; // of the whole
constexpr float LeastSize = 0.08f;
constexpr float InsideShade = 0.6f;

struct Bounds {
    Vec3 low{1e9f}, high{-1e9f};
    void Add(Vec3 point) { low = glm::min(low, point), high = glm::max(high, point); }
    Vec3 Middle() const { return (low + high) * 0.5f; }
    float Reach() const { return glm::length(high - low); }
};

// For each triangle the first one that it hangs together with: they share a corner's place.
std::vector<std::size_t> FindParts(const Mesh& mesh) {
    std::vector<std::size_t> first(mesh.indices.size() / 3);
    std::iota(first.begin(), first.end(), 0u);
    const auto find = [&](std::size_t triangle) {
        while (first[triangle] != triangle) triangle = first[triangle] = first[first[triangle]];
        return triangle;
    };
    std::map<std::array<int, 3>, std::size_t> corners;
    for (std::size_t i = 0; i < mesh.indices.size(); ++i) {
        const Vec3 place = glm::round(mesh.vertices[mesh.indices[i]].position * 1000.0f);
        const std::array<int, 3> key{static_cast<int>(place.x), static_cast<int>(place.y), static_cast<int>(place.z)};
        first[find(i / 3)] = find(corners.emplace(key, i / 3).first->second);
    }
    for (std::size_t i = 0; i < first.size(); ++i) first[i] = find(i);
    return first;
}

// For each triangle the place that chooses its piece: the middle of its part, or of a large part's triangle itself.
std::vector<Vec3> FindPlaces(const Mesh& mesh) {
    const std::vector<std::size_t> parts = FindParts(mesh);
    std::vector<Bounds> own(parts.size()), whole(parts.size());
    for (std::size_t i = 0; i < mesh.indices.size(); ++i)
        for (Bounds* bounds : {&own[i / 3], &whole[parts[i / 3]]}) bounds->Add(mesh.vertices[mesh.indices[i]].position);
    const float large = LargePart * glm::length(mesh.high - mesh.low);
    std::vector<Vec3> places;
    for (std::size_t i = 0; i < parts.size(); ++i)
        places.push_back((whole[parts[i]].Reach() < large ? whole[parts[i]] : own[i]).Middle());
    return places;
}

// The middles of the pieces: each one is the farthest from all before it.
std::vector<Vec3> ChooseMiddles(const std::vector<Vec3>& places) {
    std::vector<Vec3> middles{places.front()};
    const auto gap = [&](Vec3 place) {
        float least = 1e9f;
        for (const Vec3 middle : middles) least = std::min(least, glm::distance(place, middle));
        return least;
    };
    while (middles.size() < MostPieces) {
        const Vec3 farthest = *std::ranges::max_element(places, {}, gap);
        if (gap(farthest) < LeastSize) break;
        middles.push_back(farthest);
    }
    return middles;
}

} // namespace

PropPieces BreakProp(const Mesh& mesh) {
    const std::vector<Vec3> places = FindPlaces(mesh), middles = ChooseMiddles(places);
    std::vector<int> pieceOf;
    std::vector<Bounds> bounds(middles.size());
    for (std::size_t i = 0; i < places.size(); ++i) {
        const auto nearest =
            std::ranges::min_element(middles, {}, [&](Vec3 middle) { return glm::distance(places[i], middle); });
        pieceOf.push_back(static_cast<int>(nearest - middles.begin()));
        for (std::size_t corner = 0; corner < 3; ++corner)
            bounds[static_cast<std::size_t>(pieceOf.back())].Add(mesh.vertices[mesh.indices[i * 3 + corner]].position);
    }
    Mesh broken;
    broken.bones = static_cast<int>(middles.size());
    broken.low = mesh.low, broken.high = mesh.high;
    broken.rim = mesh.rim;
    for (std::size_t i = 0; i < places.size(); ++i)
        for (const bool isInside : {false, true}) // the inside is visible now
            for (const std::size_t corner : {0, 1, 2}) {
                Mesh::Vertex vertex = mesh.vertices[mesh.indices[i * 3 + (isInside ? 2 - corner : corner)]];
                vertex.position -= bounds[static_cast<std::size_t>(pieceOf[i])].Middle();
                vertex.hold = {pieceOf[i], 0, 0};
                if (isInside) {
                    vertex.normal = -vertex.normal;
                    for (float* part : {&vertex.colour.r, &vertex.colour.g, &vertex.colour.b}) *part *= InsideShade;
                }
                broken.indices.push_back(static_cast<std::uint32_t>(broken.vertices.size()));
                broken.vertices.push_back(vertex);
            }
    PropPieces result{std::make_shared<const Mesh>(std::move(broken)), {}};
    for (const Bounds& box : bounds)
        result.pieces.push_back({box.Middle(), glm::max(box.high - box.low, Vec3(LeastSize))});
    return result;
}
