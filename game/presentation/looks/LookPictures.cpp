#include "LookPictures.h"

#include "BikeLook.h"
#include "RiderLook.h"
#include "RiderMesh.h"
#include "engine/core/World.h"

#include <map>

using namespace engine;

namespace {

// Sets a model up for a moment, far from everything else.
template <class Fill, class Prepare>
PictureRef Take(const Portrait& portrait, Fill fill, Prepare prepare) {
    Part studio("Studio");
    fill(studio);
    World& world = World::Get();
    Object* object = world.Instantiate(std::make_shared<const Part>(studio));
    prepare(*object);
    PictureRef picture = RenderPicture(*object, portrait);
    world.Destroy(object);
    return picture;
}

PictureRef TakeRider(const std::string& superstar, const Portrait& portrait) {
    return Take(portrait, [&](Part& studio) { AddRider(studio, superstar); },
                [&](Object& studio) { ApplyPose(*studio.Find("RiderModel"), superstar, RiderPoses::Proud(superstar, 0)); });
}

// Kept for the whole run; a superstar that is not known shares the default's.
template <class Key, class Make>
PictureRef Keep(std::map<Key, PictureRef>& pictures, const Key& key, Make make) {
    PictureRef& picture = pictures[key];
    if (!picture) picture = make();
    return picture;
}

} // namespace

PictureRef GetRiderPicture(const std::string& superstar) {
    static std::map<std::string, PictureRef> pictures;
    return Keep(pictures, superstar, [&] {
        const float size = BuildOf(FindRiderLook(superstar)).size, top = size * 1.86f;
        return TakeRider(superstar, {.distance = 3.7f * std::sqrt(size), .height = top - 0.30f, .aimHeight = top - 0.52f * size, .degrees = -16, .fieldOfView = 24, .pixelsHigh = 768});
    });
}

PictureRef GetRiderFace(const std::string& superstar) {
    static std::map<std::string, PictureRef> pictures;
    return Keep(pictures, superstar, [&] {
        const float size = BuildOf(FindRiderLook(superstar)).size, chin = size * 1.52f;
        return TakeRider(superstar, {.distance = 2.4f, .height = chin + 0.16f, .aimHeight = chin + 0.10f, .degrees = -20, .fieldOfView = 17 * size, .pixelsWide = 256, .pixelsHigh = 256});
    });
}

PictureRef GetBikePicture(PLAYER_BIKE_TYPE type) {
    static std::map<PLAYER_BIKE_TYPE, PictureRef> pictures;
    return Keep(pictures, type, [&] {
        return Take({.distance = 6, .height = 1.5f, .aimHeight = 0.68f, .degrees = 62, .fieldOfView = 18.5f, .pixelsWide = 768, .pixelsHigh = 512},
                    [&](Part& studio) { AddBike(studio, type); }, [](Object&) {});
    });
}
