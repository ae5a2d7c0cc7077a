#include "SightPicture.h"

#include "CampaignSights.h"
#include "engine/interface/Elements.h"
#include "game/backend/ozyx/sync/FileManager.h"
#include "game/looks/MeshPart.h"
#include "game/looks/Studio.h"
#include "game/shell/GameManager.h"

#include <algorithm>
#include <map>

using namespace engine;

namespace {

constexpr const char* Kinds[] = {"arena", "mine", "salt", "town"};

PictureRef TakeSight(const std::string& kind) {
    MeshBuilder sight;
    BuildSight(sight, kind, kind == "town");
    Part studio("Studio");
    AddMesh(studio, kind, sight.Build());
    return TakePicture({.distance = 44,
                        .height = 17,
                        .aimHeight = 3.4f,
                        .degrees = 180,
                        .fieldOfView = 20,
                        .pixelsWide = 1024,
                        .pixelsHigh = 768},
                       std::move(studio));
}

} // namespace

void ShowSight(Image& image, const std::string& sight) {
    const bool isDrawn = std::ranges::count(Kinds, sight) > 0;
    if (!isDrawn && IsPlainName(sight)) image.m_picture = OzyX::FileManager::GetDefaultImage("nofile.png");
    GameManager::instance->m_imageDownloader.ShowIn(image, isDrawn ? "" : sight);
    if (!isDrawn) return;
    static std::map<std::string, PictureRef> pictures;
    PictureRef& picture = pictures[sight];
    if (!picture) picture = DrawSoon([sight] { return TakeSight(sight); });
    image.m_picture = picture;
}
