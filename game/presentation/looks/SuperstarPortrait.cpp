#include "SuperstarPortrait.h"

#include "RiderLook.h"
#include "engine/core/World.h"

#include <map>

using namespace engine;

namespace {
constexpr Portrait HeadAndShoulders{.distance = 2.6f, .height = 1.72f, .aimHeight = 1.56f, .degrees = 24, .fieldOfView = 22, .pixelsWide = 256, .pixelsHigh = 256};
constexpr float Moment = 1.3f; // of the pose's breathing
} // namespace

PictureRef PortraitOf(const std::string& superstar) {
    static std::map<std::string, PictureRef> s_portraits;
    PictureRef& portrait = s_portraits[superstar];
    if (portrait) return portrait;
    Part part("Portrait");
    AddRider(part, superstar);
    World& world = World::Get();
    const Ref<Object> model = world.Instantiate(std::make_shared<const Part>(std::move(part)));
    ApplyPose(*model->Find("RiderModel"), superstar, RiderPoses::Proud(superstar, Moment));
    portrait = RenderPicture(*model, HeadAndShoulders);
    world.Destroy(model.Get());
    return portrait;
}
