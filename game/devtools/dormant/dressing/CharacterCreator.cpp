/*
 * Builds a simple figure and a scene as templates, and in that scene dresses the figure from a
 * JSON description. The templates are defined during static initialization, so they can be found
 * by name later. OnStart reads the description, instantiates the figure, loads its pictures and
 * hands all of it to a CharacterCustomizer, whose result comes back in OnCharacterCustomized. The
 * child names in MakeFigure matter, as the customizer finds groups, parts and bones by name.
 */
#include "CharacterCreator.h"

#include "SkinnedMeshCombiner.h"
#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "engine/storage/Files.h"
#include "game/looks/MeshPart.h"
#include "game/looks/MoodLook.h"

using namespace engine;

namespace CharacterCustomization {

REGISTER_COMPONENT(CharacterCreator)

namespace {

constexpr const char* Female = "Char_Female_Type_1";

// A simple figure, white where the customizer sets colours.
Part MakeFigure() {
    // Each mesh starts with white paint; a build function may set its own, as the body does.
    const auto add = [](Part& parent, const char* name, auto build) -> Part& {
        MeshBuilder mesh;
        mesh.SetPaint({Hex(0xFFFFFF), 0.2f});
        build(mesh);
        return AddMesh(parent, name, mesh.Build());
    };
    Part figure(Female);
    figure.Add<SkinnedMeshCombiner>();
    figure.Child("Base_J").Child("Spine_J").Child("Head_J").pose.position = {0, 1.62f, 0};
    Part& parts = figure.Child("Mesh_Group");
    add(parts.Child("BareBodies"), "Body", [](MeshBuilder& mesh) {
        mesh.SetPaint({Hex(0xE8B088), 0.2f});
        mesh.Ball({0, 1.62f, 0}, {0.12f, 0.15f, 0.13f});
        for (const float side : {-1.0f, 1.0f}) {
            mesh.Limb({side * 0.2f, 1.4f, 0}, {side * 0.32f, 0.85f, 0}, 0.06f, 0.045f);
            mesh.Limb({side * 0.1f, 0.9f, 0}, {side * 0.12f, 0.05f, 0}, 0.09f, 0.05f);
        }
    });
    // Shirt and dress overlap; the customizer keeps the ones that the description names and
    // removes the rest.
    Part& clothes = parts.Child("Changables");
    add(clothes, "Shirt", [](MeshBuilder& mesh) { mesh.Limb({0, 0.95f, 0}, {0, 1.38f, 0}, 0.16f, 0.2f); });
    add(clothes, "Dress", [](MeshBuilder& mesh) { mesh.Limb({0, 0.6f, 0}, {0, 1.38f, 0}, 0.3f, 0.18f); });
    // Built near its own origin, not at head height as the body is, since the customizer hangs an
    // accessory on a bone.
    add(parts.Child("Accessories"), "Hat", [](MeshBuilder& mesh) {
        mesh.Lathe({0, 0.1f, 0}, {0, 1, 0},
                   {{0, 0.26f}, {0.02f, 0.26f}, {0.03f, 0.14f}, {0.16f, 0.12f}, {0.16f, 0.01f}});
    });
    return figure;
}

Part MakeScene() {
    Part scene("CharacterCreator");
    scene.Add<CharacterCreator>().Add<MoodSetter>([](MoodSetter& setter) { setter.m_mood = "caseHall"; });
    Part& eye = scene.Child("Eye");
    // The camera looks slightly down: over the 3.2 units to the figure the view drops 0.12 * 3.2 =
    // 0.384, from 1.3 to about 0.92, near the figure's middle.
    eye.pose = {{0, 1.3f, -3.2f}, LookRotation({0, -0.12f, 1})};
    eye.Add<Camera>();
    return scene;
}

// The comma operator runs both definitions and leaves true as the value. The figure's key repeats
// its name because GetMasterCharacter looks for name/name.
[[maybe_unused]] const bool s_isDefined = (DefineTemplate(std::string(Female) + "/" + Female, &MakeFigure),
                                           DefineTemplate("Scenes/CharacterCreator", &MakeScene), true);

} // namespace

CharacterCustomizeSetting& CharacterCustomizeSetting::Instance() {
    static CharacterCustomizeSetting setting;
    return setting;
}

std::string CharacterCustomizeSetting::GetCharacterDetail() const {
    return ReadFile(GameFolder() + "assets/CharactersData.json");
}
Template CharacterCustomizeSetting::GetMasterCharacter(const std::string& name) const {
    return FindTemplate(name + "/" + name);
}
PictureRef CharacterCustomizeSetting::GetTexture(const std::string& folder, const std::string& name) const {
    return DecodePicture(ReadFile(GameFolder() + "assets/" + folder + "/" + name + ".png"));
}
Template CharacterCustomizeSetting::GetAccessory(const std::string& folder, const std::string& name) const {
    return FindTemplate(folder + "/" + name);
}

void CharacterCreator::OnStart() {
    const CharacterCustomizeSetting& setting = CharacterCustomizeSetting::Instance();
    // Reported when the data can be read but lists no characters.
    std::string fault = "it describes nobody";
    const auto data = FromJson<CharcterDataModel::CharacterData>(setting.GetCharacterDetail(), &fault);
    if (!data || data->characters.empty()) return LogError("CharactersData: " + fault);
    CharacterConfig config;
    config.character = GetWorld().Instantiate(setting.GetMasterCharacter(Female), &GetObject());
    for (const char* name : {"Formal_Shirt_Diffuse", "Formal_Shirt_Diffuse 1"})
        config.textures.push_back({name, setting.GetTexture(Female, name)});
    // Held in a member, not a local, since the routine that Customize starts reads the config
    // stored in the customizer.
    m_customizer.emplace(*this).Customize(
        std::move(config), data->characters.front(),
        [this](const CharacterCustomizer::Result& result) { OnCharacterCustomized(result); });
}

void CharacterCreator::OnCharacterCustomized(const CharacterCustomizer::Result& result) {
    LogInfo("The character is customized: " + std::string(result.isSuccess ? "True" : "False"));
}

} // namespace CharacterCustomization
