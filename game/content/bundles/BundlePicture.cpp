/*
 * Puts a picture, a template or both from a bundle into an image. ShowFromBundle asks the
 * ResourceManager and fills the image when the bundle comes; BundlePicture hands its path to the
 * image downloader when it is enabled.
 */
#include "BundlePicture.h"

#include "ResourceManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "game/shell/GameManager.h"

using namespace engine;

REGISTER_COMPONENT(BundlePicture)

namespace {

// Replaces an earlier one, as cards are reused. An error in the template must not end the code that shows the card.
void ShowTemplate(Object& place, const Template& shown) {
    // Given to each new object, so that the next call can find it and remove it.
    constexpr const char* Name = "FromBundle";
    World::Get().Destroy(place.Find(Name));
    World::Get().Guard(nullptr, "a template of a bundle",
                       [&] { World::Get().Instantiate(shown, &place)->m_name = Name; });
}

} // namespace

void ShowFromBundle(Image& image, const std::string& path, const std::function<bool()>& isAwaited) {
    // Split at the last slash, as bundle names may hold slashes themselves: neon/coast/sun is sun
    // in the bundle neon/coast.
    const auto slash = path.rfind('/');
    if (slash == path.npos || !ResourceManager::instance) return;
    const std::string name = path.substr(slash + 1);
    const auto show = [&image, name, isAwaited](const ResourceManager::BundleRef& bundle) {
        // Asked when the bundle comes, not before: a reused card may want another picture by then.
        if (!bundle || !isAwaited()) return;
        if (PictureRef picture = bundle->LoadPicture(name)) image.m_picture = std::move(picture);
        if (const Template shown = bundle->LoadTemplate(name)) ShowTemplate(image.GetObject(), shown);
    };
    ResourceManager::instance->GetAssetBundle(path.substr(0, slash), IfAlive(&image, show));
}

void BundlePicture::OnEnable() {
    // Needs an Image on the same object.
    GameManager::instance->m_imageDownloader.ShowIn(*GetObject().Get<Image>(), m_picture);
}
