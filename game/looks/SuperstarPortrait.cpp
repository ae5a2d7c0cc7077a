#include "SuperstarPortrait.h"

#include "BikeLook.h"
#include "RiderManners.h"
#include "RiderMesh.h"
#include "Studio.h"
#include "engine/graphics/Stage.h"

#include <cmath>
#include <map>

using namespace engine;

namespace {

constexpr float Moment = 1.3f; // of the pose's breathing

// The moment of a manner that is shown: the middle, but for winners later, when they look up.
float PartOf(RiderManner manner) { return manner == RiderManner::Won ? 0.83f : 0.5f; }

PictureRef TakeRider(const std::string& superstar, const Portrait& portrait, const RiderActing& acting) {
    Part studio("Studio");
    AddRider(studio, superstar);
    return TakePicture(portrait, std::move(studio), [&](Object& stage) {
        ApplyPose(*stage.Find("RiderModel"), superstar, acting.pose);
        ShowGesture(*stage.Find("RiderModel"), superstar, acting.gesture);
    });
}

template <class Key, class Make>
PictureRef Keep(const Key& key, Make make) {
    static std::map<Key, PictureRef> pictures; // one for each function that calls this
    PictureRef& picture = pictures[key];
    const bool wasWithoutWindow = picture && picture->pixels.empty() && !picture->isComing && Stage::Current();
    if (!picture || wasWithoutWindow) picture = DrawSoon(std::move(make));
    return picture;
}

} // namespace

PictureRef PortraitOf(const std::string& superstar, RiderFace face) {
    return Keep(std::pair(superstar, face), [superstar, face] {
        const float size = SizeOf(superstar), chin = NeckOf(superstar);
        RiderActing acting = RiderActor{superstar}.Act(RiderManner::Card, 0, Moment);
        acting.pose.hand = RiderPoses::Standing(superstar).hand; // must not hide the face
        if (face != RiderFace::Calm) acting.gesture.face = face;
        return TakeRider(superstar,
                         {.distance = 2.4f,
                          .height = chin + 0.20f * size,
                          .aimHeight = chin + 0.13f * size,
                          .degrees = -20,
                          .fieldOfView = 16 * size,
                          .pixelsWide = 256,
                          .pixelsHigh = 256},
                         acting);
    });
}

PictureRef CardPictureOf(const std::string& superstar, RiderManner manner) {
    return Keep(std::pair(superstar, manner), [superstar, manner] {
        const RiderActor actor{superstar};
        const float size = SizeOf(superstar), top = NeckOf(superstar) + 0.40f * size;
        return TakeRider(superstar,
                         {.distance = 3.7f * std::sqrt(size),
                          .height = top - 0.30f,
                          .aimHeight = top - 0.52f * size,
                          .degrees = -16,
                          .fieldOfView = 24,
                          .pixelsWide = 512,
                          .pixelsHigh = 768},
                         actor.Act(manner, actor.GetSeconds(manner) * PartOf(manner), Moment));
    });
}

Portrait BikeView(int pixelsWide, int pixelsHigh) {
    return {.distance = 6,
            .height = 1.5f,
            .aimHeight = 0.68f,
            .degrees = 62,
            .fieldOfView = 20.5f,
            .pixelsWide = pixelsWide,
            .pixelsHigh = pixelsHigh};
}

PictureRef BikePictureOf(PLAYER_BIKE_TYPE type) {
    return Keep(type, [type] {
        Part studio("Studio");
        AddBike(studio, type);
        return TakePicture(BikeView(768, 512), std::move(studio));
    });
}
