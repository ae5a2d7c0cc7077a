#include "Studio.h"

#include "engine/core/World.h"

using namespace engine;

PictureRef TakePicture(const Portrait& portrait, Part studio, const std::function<void(Object&)>& prepare) {
    World& world = World::Get();
    const Ref<Object> object = world.Instantiate(std::make_shared<const Part>(std::move(studio)));
    if (prepare) prepare(*object);
    PictureRef picture = RenderPicture(*object, portrait);
    world.Destroy(object.Get());
    return picture;
}
