/*
 * Dresses a figure by switching on the named parts, changing their colours and pictures, and
 * deleting the rest. Customize stores the config and the description and starts Run, which calls
 * Dress, reports the result and, a frame later, lets the figure's SkinnedMeshCombiner do its work.
 * Dress treats clothes and accessories alike: hide all, change and show the chosen ones, remove
 * what is still hidden. Pictures are looked up by name in the stored config.
 */
#include "CharacterCustomizer.h"

#include "SkinnedMeshCombiner.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/graphics/Renderers.h"
#include "engine/text/Text.h"

#include <algorithm>
#include <charconv>

using namespace engine;

namespace CharacterCustomization {

namespace {

// Null beyond the list's end and for an empty text.
const std::string* EntryOf(const std::vector<std::string>& list, std::size_t slot) {
    return slot < list.size() && !list[slot].empty() ? &list[slot] : nullptr;
}

// Multiplies the picture by a team's colour where the mask is bright.
PictureRef Tint(const Picture& picture, const Picture& mask, const Colour& team) {
    // The loop uses one index for both pictures, so their pixel counts must match. On null,
    // ChangeLook keeps the untinted picture.
    if (picture.pixels.size() != mask.pixels.size()) return nullptr;
    std::vector<std::uint32_t> pixels = picture.pixels;
    for (std::size_t i = 0; i < pixels.size(); ++i) {
        // The mask's lowest byte is the strength of the tint. With a team share of 0.5, a value of
        // 200 becomes 200 * 0.5 = 100 where the mask is 255 and stays 200 where it is 0.
        const float part = static_cast<float>(mask.pixels[i] & 255) / 255;
        // Alpha, the top byte, is kept; the loop fills the three bytes below it, red lowest.
        std::uint32_t mixed = pixels[i] & 0xFF000000;
        for (int shift = 0; const float share : {team.r, team.g, team.b}) {
            const auto value = static_cast<float>(pixels[i] >> shift & 255);
            mixed |= static_cast<std::uint32_t>(value * (1 - part + part * share)) << shift;
            shift += 8;
        }
        pixels[i] = mixed;
    }
    return MakePicture(picture.width, picture.height, std::move(pixels));
}

} // namespace

PictureRef CharacterConfig::GetTexture(const std::string& name) const {
    // An entry without a picture is passed over, so a later one of the same name can still be
    // found.
    const auto found = std::ranges::find_if(
        textures, [&name](const Texture& texture) { return texture.picture && texture.name == name; });
    return found == textures.end() ? nullptr : found->picture;
}

Object* CharacterConfig::GetAccessory(const std::string& name) const {
    const auto found =
        std::ranges::find_if(accessories, [&name](const auto& object) { return object && object->m_name == name; });
    return found == accessories.end() ? nullptr : found->Get();
}

PictureRef CharacterCustomizer::GetTexture(const std::string& name) const {
    return characterConfig ? characterConfig->GetTexture(name) : nullptr;
}

Object* CharacterCustomizer::GetAccessory(const std::string& name) const {
    return characterConfig ? characterConfig->GetAccessory(name) : nullptr;
}

void CharacterCustomizer::Customize(CharacterConfig config, Character character, OnDone onDone) {
    // Both are stored before the routine starts, as Run reads them.
    characterConfig = std::move(config);
    characterToCustomize = std::move(character);
    monoBehaviour->StartRoutine(Run(std::move(onDone)));
}

Routine CharacterCustomizer::Run(OnDone onDone) {
    const Ref<Object> figure = characterConfig->character;
    const std::string fault = figure ? Dress(*figure) : "No master character found.";
    if (!fault.empty()) LogWarning(fault);
    // Reported before the meshes are combined, when removed parts may still exist.
    if (onDone) onDone({fault.empty(), fault.empty() ? "Success" : fault, fault.empty() ? figure : nullptr});
    if (!fault.empty()) co_return;
    co_await NextFrame(); // until removed parts are destroyed
    // The figure is tested again, as it may have been destroyed during the wait.
    if (auto* combiner = figure ? figure->Get<SkinnedMeshCombiner>() : nullptr) combiner->CombineAll();
}

// Gives an empty text on success. The clothes and body groups are looked up before anything is
// changed, so a failure leaves the figure as it was. Bare bodies are not hidden first: those that
// the description leaves out keep their state.
std::string CharacterCustomizer::Dress(Object& figure) const {
    const CharcterDataModel::Data& look = characterToCustomize->data;
    Object* const body = figure.Find(meshBodyParentName);
    if (!body) return "Mesh Body Parent Not Found : Parent name must be " + meshBodyParentName;
    Object *const changeables = body->Find(changablesParentName), *const bare = body->Find(bareBodyParentName);
    if (!changeables || !bare) return "No Changable Or BareBodies Parent Found!";
    DisableAllChangables(*changeables);
    EnableChangables(*changeables, look.changeables);
    EnableChangables(*bare, look.bareBodies);
    RemoveDisabledChilds(*changeables);

    Object *const accessories = body->Find(accessoryParentName), *const bones = figure.Find(rigParentName);
    // Accessories are optional: without their group or the rig, the dressed figure still counts as
    // a success.
    if (!accessories || !bones) return "";
    DisableAllChangables(*accessories);
    EnableAccessories(*accessories, *bones, look.accessories);
    RemoveDisabledChilds(*accessories);
    return "";
}

void CharacterCustomizer::EnableChangables(Object& parent, const std::vector<Changeable>& parts) const {
    for (const Changeable& part : parts)
        if (Object* object = parent.Find(part.name)) {
            ChangeLook(*object, part);
            object->SetActive(true);
        }
}

void CharacterCustomizer::EnableAccessories(Object& parent, Object& bones, const std::vector<Changeable>& parts) const {
    for (const Changeable& part : parts) {
        Object* object = part.name.empty() ? nullptr : parent.Find(part.name);
        if (!object) continue;
        ChangeLook(*object, part);
        // path names a bone at any depth; if there is none, the accessory stays under its group.
        if (Object* bone = RecursiveFindChild(bones, part.path)) object->SetParent(bone, false);
        object->SetActive(true);
    }
}

// A part has a renderer for each of its materials.
void CharacterCustomizer::ChangeLook(Object& part, const Changeable& look) const {
    // slot counts the renderers, and the entry at that index in each list belongs to that
    // renderer. A missing or empty entry leaves its property alone.
    for (std::size_t slot = 0; MeshRenderer * renderer : part.GetAll<MeshRenderer>()) {
        Material& material = renderer->m_material;
        if (const auto* colour = EntryOf(look.color, slot)) material.colour = HexToColor(*colour);
        if (const auto* name = EntryOf(look.type, slot))
            if (PictureRef picture = GetTexture(*name)) material.picture = std::move(picture);
        // Comes after the picture is set, so that the tint goes onto the new picture. It needs a
        // team colour, a mask and a picture; otherwise nothing is tinted.
        const auto* team = look.color2 ? EntryOf(*look.color2, slot) : nullptr;
        const auto* maskName = look.type2 ? EntryOf(*look.type2, slot) : nullptr;
        const PictureRef mask = maskName ? GetTexture(*maskName) : nullptr;
        if (team && mask && material.picture)
            if (PictureRef tinted = Tint(*material.picture, *mask, HexToColor(*team)))
                material.picture = std::move(tinted);
        ++slot;
    }
}

// Takes RRGGBB or RRGGBBAA, with or without 0x or # in front. FF8000 gives red 1, green 128 / 255
// = 0.502, blue 0 and alpha 1. A pair that is absent or does not start with a hex digit keeps 255,
// so an empty text gives white.
Colour CharacterCustomizer::HexToColor(std::string text) {
    text = Replace(Replace(std::move(text), "0x", ""), "#", "");
    const auto part = [&text](std::size_t place) {
        int value = 255;
        if (place + 2 <= text.size()) std::from_chars(text.data() + place, text.data() + place + 2, value, 16);
        return static_cast<float>(value) / 255;
    };
    return {part(0), part(2), part(4), text.size() == 8 ? part(6) : 1};
}

// Searches depth first and returns the first match; parent itself is not tested.
Object* CharacterCustomizer::RecursiveFindChild(Object& parent, const std::string& name) {
    for (std::size_t i = 0; i < parent.GetChildCount(); ++i) {
        Object& child = parent.GetChild(i);
        if (child.m_name == name) return &child;
        if (Object* found = RecursiveFindChild(child, name)) return found;
    }
    return nullptr;
}

void CharacterCustomizer::DisableAllChangables(Object& parent) {
    for (std::size_t i = 0; i < parent.GetChildCount(); ++i) parent.GetChild(i).SetActive(false);
}

void CharacterCustomizer::RemoveDisabledChilds(Object& parent) {
    // Counts down, so a child that leaves the list does not shift those still to be visited. With
    // three children it visits 2, 1, 0; with none the loop does not run.
    for (std::size_t i = parent.GetChildCount(); i-- > 0;)
        if (!parent.GetChild(i).IsActiveSelf()) World::Get().Destroy(&parent.GetChild(i));
}

} // namespace CharacterCustomization
