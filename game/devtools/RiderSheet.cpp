#include "RiderSheet.h"

#include "combat/FightBike.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/platform/Application.h"
#include "engine/storage/Files.h"
#include "engine/text/Text.h"
#include "game/lobby/RaceModePicture.h"
#include "game/looks/BikeLook.h"
#include "game/looks/RiderManners.h"
#include "game/looks/Studio.h"
#include "game/looks/SuperstarPortrait.h"
#include "game/shell/GameManager.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr const char* Playable =
    "MORTVALE,DAGO_KRELLIS,NALE_OSTRAVIN,QUORIN_V,OTTO_VELMIRE,SELVA_ORTHENE,TAMIRE,KORINNA";

std::string Option(const char* name, const char* otherwise) {
    return Application::Current()->GetOptions().Find(name, otherwise);
}

using Row = std::vector<PictureRef>;

// All pictures of a row have the same height.
std::string Compose(const std::vector<Row>& rows, std::uint32_t ground) {
    Picture sheet;
    for (const Row& row : rows) {
        int width = 0;
        for (const PictureRef& picture : row) width += picture->width;
        sheet.width = std::max(sheet.width, width);
        sheet.height += row.front()->height;
    }
    sheet.pixels.assign(static_cast<std::size_t>(sheet.width) * static_cast<std::size_t>(sheet.height), ground);
    int top = 0;
    for (const Row& row : rows) {
        int left = 0;
        for (const PictureRef& picture : row) {
            for (int y = 0; y < picture->height; ++y)
                for (int x = 0; x < picture->width; ++x) {
                    const std::uint32_t over = picture->pixels[static_cast<std::size_t>(y * picture->width + x)],
                                        alpha = over >> 24;
                    std::uint32_t& under = sheet.pixels[static_cast<std::size_t>((top + y) * sheet.width + left + x)];
                    std::uint32_t mixed = 0xFF000000;
                    for (int shift = 0; shift < 24; shift += 8)
                        mixed |= ((over >> shift & 255) * alpha + (under >> shift & 255) * (255 - alpha)) / 255
                                 << shift;
                    under = mixed;
                }
            left += picture->width;
        }
        top += row.front()->height;
    }
    return EncodePng(sheet);
}

PictureRef Drawn(const PictureRef& picture) {
    while (picture->isComing && DrawNextPicture()) {
    }
    return picture;
}

// To the size that players see.
PictureRef Shrink(const Picture& picture, int width) {
    const int height = picture.height * width / picture.width;
    std::vector<std::uint32_t> pixels;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            std::uint32_t sums[4]{}, count = 0;
            for (int v = y * picture.height / height; v < (y + 1) * picture.height / height; ++v)
                for (int u = x * picture.width / width; u < (x + 1) * picture.width / width; ++u, ++count)
                    for (int i = 0; i < 4; ++i)
                        sums[i] += picture.pixels[static_cast<std::size_t>(v * picture.width + u)] >> 8 * i & 255;
            std::uint32_t mixed = 0;
            for (int i = 0; i < 4; ++i) mixed |= sums[i] / count << 8 * i;
            pixels.push_back(mixed);
        }
    return MakePicture(width, height, std::move(pixels));
}

PictureRef TakeRider(const std::string& superstar, const Portrait& portrait, const RiderPose& pose,
                     const RiderGesture& gesture = {}) {
    Part studio("Studio");
    AddRider(studio, superstar);
    return TakePicture(portrait, std::move(studio), [&](Object& stage) {
        Object& model = *stage.Find("RiderModel");
        ApplyPose(model, superstar, pose);
        ShowGesture(model, superstar, gesture);
    });
}

Portrait Whole(float degrees) {
    return {.distance = 9,
            .height = 1.5f,
            .aimHeight = 1.12f,
            .degrees = degrees,
            .fieldOfView = 15.5f,
            .pixelsWide = 260,
            .pixelsHigh = 380};
}

Portrait Close(const std::string& superstar, float degrees, int pixels) {
    const float size = SizeOf(superstar), eyes = NeckOf(superstar) + 0.15f * size;
    return {.distance = 2.6f,
            .height = eyes + 0.03f,
            .aimHeight = eyes,
            .degrees = degrees,
            .fieldOfView = 15 * size,
            .pixelsWide = pixels,
            .pixelsHigh = pixels};
}

Row TakeBodies(const std::string& superstar, FightBike& bike) {
    const auto [pose, gesture] = RiderActor{superstar}.Act(RiderManner::Card, 0, 1.3f);
    Row row;
    for (const float degrees : {0.0f, -40.0f, 180.0f})
        row.push_back(TakeRider(superstar, Whole(degrees), pose, gesture));
    row.push_back(TakeRider(superstar, Close(superstar, -20, 380), pose, gesture));
    for (const float degrees : {-35.0f, 155.0f})
        row.push_back(RenderPicture(bike.GetObject(), {.distance = 9,
                                                       .height = 1.7f,
                                                       .aimHeight = 0.92f,
                                                       .degrees = degrees,
                                                       .fieldOfView = 14.5f,
                                                       .pixelsWide = 400,
                                                       .pixelsHigh = 380}));
    return row;
}

Row TakeFaces(const std::string& superstar) {
    Row row;
    for (const auto& [name, face] : NamesOf<RiderFace>())
        row.push_back(TakeRider(superstar, Close(superstar, -12, 300), RiderPoses::Standing(superstar),
                                {static_cast<RiderFace>(face), {}}));
    return row;
}

// As in the race's display and in lists.
Row TakePortraits(const std::string& superstar) {
    Row row;
    for (const RiderFace face :
         {RiderFace::Calm, RiderFace::Angry, RiderFace::Hurt, RiderFace::Triumphant, RiderFace::Sad})
        row.push_back(Shrink(*Drawn(PortraitOf(superstar, face)), 128));
    return row;
}

// New, upgraded and worn.
Row TakeBikes(const std::string& superstar) {
    Row row;
    const PLAYER_BIKE_TYPE bike = GameManager::GetSignatureBike(superstar);
    for (const BikeState state : {BikeState{}, {0, 1}, {0, 3}, {1, 0}, {3, 0}}) {
        Part studio("Studio");
        AddBike(studio, bike);
        row.push_back(TakePicture(BikeView(480, 340), std::move(studio),
                                  [&](Object& stage) { ShowState(*stage.Find("BikeModel"), bike, state); }));
    }
    return row;
}

// Shows whether hands and feet are in place.
Row TakeSeat(Object& bike) {
    Row row;
    for (const float degrees : {90.0f, 25.0f, -150.0f})
        row.push_back(RenderPicture(bike, {.distance = 7,
                                           .height = degrees == 90 ? 0.95f : 1.9f,
                                           .aimHeight = 0.92f,
                                           .degrees = degrees,
                                           .fieldOfView = 16.5f,
                                           .pixelsWide = 700,
                                           .pixelsHigh = 600}));
    return row;
}

// Three moments of each gesture, or one if it has no duration.
Row TakeManners(const std::string& superstar) {
    Row row;
    const RiderActor actor{superstar};
    for (const auto& [name, value] : NamesOf<RiderManner>()) {
        const auto manner = static_cast<RiderManner>(value);
        const float seconds = actor.GetSeconds(manner);
        for (const float part : {0.2f, 0.5f, 0.75f}) {
            if (seconds <= 0 && part > 0.2f) break;
            const auto [pose, gesture] = actor.Act(manner, part * seconds, 1.3f);
            Portrait portrait = Whole(-14);
            portrait.pixelsWide = 220, portrait.pixelsHigh = 300;
            row.push_back(TakeRider(superstar, portrait, pose, gesture));
        }
    }
    return row;
}

} // namespace

void DefineRiderSheet() {
    DefineTemplate("Scenes/RiderSheet", [] {
        Part scene("RiderSheet");
        const std::vector<std::string> who = SplitText(Option("who", Playable), ',');
        const auto line = std::make_shared<const TrackLine>(LoadTrackLayout("Arena2"));
        for (std::size_t i = 0; i < who.size(); ++i)
            AddFightBike(scene, who[i], who[i], line, 60 + static_cast<float>(i) * 8, 0);
        scene.Add<RiderSheet>([who](RiderSheet& sheet) {
            sheet.m_who = who;
            for (const std::string& name : who) {
                sheet.m_bikes.emplace_back(&FindNamed<FightBike>(sheet.GetObject(), name));
                sheet.m_bikes.back()->m_speed = 0;
            }
        });
        return scene;
    });
}

void RiderSheet::OnStart() { StartRoutine(Run()); }

Routine RiderSheet::Run() {
    constexpr double Falls = 0.42; // seconds until a body is well off its bike
    const std::string view = Option("view", "bodies");
    co_await Seconds(0.3);
    std::vector<Row> rows;
    for (std::size_t i = 0; i < m_who.size(); ++i) {
        const std::string& superstar = m_who[i];
        if (view == "faces") rows.push_back(TakeFaces(superstar));
        else if (view == "portraits") rows.push_back(TakePortraits(superstar));
        else if (view == "bikes") rows.push_back(TakeBikes(superstar));
        else if (view == "seats") rows.push_back(TakeSeat(m_bikes[i]->GetObject()));
        else if (view == "manners") rows.push_back(TakeManners(superstar));
        else if (view == "cards" || view == "heroes" || FromName<RiderManner>(view)) {
            const std::size_t columns = view == "heroes" ? 2 : 8;
            if (i % columns == 0) rows.emplace_back();
            const RiderManner manner = FromName<RiderManner>(view).value_or(RiderManner::Card);
            rows.back().push_back(columns > 2 ? Shrink(*Drawn(CardPictureOf(superstar, manner)), 200)
                                              : Drawn(HeroPictureOf(superstar)));
        } else rows.push_back(TakeBodies(superstar, *m_bikes[i]));
    }
    if (view == "bodies") {
        for (const auto& bike : m_bikes) bike->m_ragdoll->EnableRagdoll({2.4f, 4.5f, 0.5f}, {4, 1.5f, -4});
        co_await Seconds(Falls);
        for (std::size_t i = 0; i < m_who.size(); ++i)
            rows[i].push_back(RenderPicture(m_bikes[i]->m_ragdoll->GetObject(), {.distance = 9,
                                                                                 .height = 0.5f,
                                                                                 .aimHeight = 0,
                                                                                 .degrees = -50,
                                                                                 .fieldOfView = 15,
                                                                                 .pixelsWide = 380,
                                                                                 .pixelsHigh = 380}));
    }
    const std::string file = Option("sheet", "riders.png");
    const bool isWritten = WriteFile(file, Compose(rows, 0xFF7A5A68));
    if (!isWritten) LogError("The sheet could not be written to " + file);
    Application::Current()->Quit(isWritten ? 0 : 1);
}
