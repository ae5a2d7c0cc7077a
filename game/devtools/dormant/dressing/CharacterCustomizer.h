/*
 * Declares what is needed to dress a figure from a description: a configuration with the figure,
 * its pictures and its accessories, and the customizer that applies a Character to it. A caller
 * fills the configuration through chained setters, then hands it to Customize with the Character
 * and, if wanted, a callback that takes a Result. Run receives the callback alone, so the other
 * two inputs have to reach the routine through the optional members.
 */
#pragma once
// Dormant: dresses a figure. It shows the chosen parts, gives them colours and pictures, hangs accessories on bones,
// and takes away what was not chosen.
#include "CharcterDataModel.h"
#include "engine/core/Component.h"
#include "engine/graphics/Picture.h"

namespace CharacterCustomization {

struct CharacterConfig {
    struct Texture {
        std::string name;
        engine::PictureRef picture;
    };
    engine::Ref<engine::Object> character; // the figure
    std::vector<Texture> textures;
    std::vector<engine::Ref<engine::Object>> accessories;

    // The comma operator assigns first and then yields *this, which lets the setters be chained in
    // one expression.
    CharacterConfig& SetMasterCharacter(engine::Object* value) { return character = value, *this; }
    CharacterConfig& SetTextures(std::vector<Texture> value) { return textures = std::move(value), *this; }
    CharacterConfig& SetAccessories(std::vector<engine::Ref<engine::Object>> value) {
        return accessories = std::move(value), *this;
    }
    // The name is ignored, because a configuration holds a single figure.
    engine::Object* GetMasterCharacter(const std::string&) const { return character; }
    engine::PictureRef GetTexture(const std::string& name) const;
    engine::Object* GetAccessory(const std::string& name) const;
};

class CharacterCustomizer : public engine::Living {
public:
    using Character = CharcterDataModel::Character;
    using Changeable = CharcterDataModel::Changeable;
    // Starts out as a failure without a figure, so a success has to be set explicitly.
    struct Result {
        bool isSuccess = false;
        std::string message;
        engine::Ref<engine::Object> customizedCharacter;
    };
    using OnDone = std::function<void(const Result&)>;

    explicit CharacterCustomizer(engine::Component& host) : monoBehaviour(&host) {}
    // The configuration and the Character are taken by value, so the caller need not keep its own
    // while the routine runs. The default onDone is an empty std::function; calling an empty one
    // throws, so it must be tested first.
    void Customize(CharacterConfig config, Character character, OnDone onDone = {});

    engine::PictureRef GetTexture(const std::string& name) const;
    engine::Object* GetAccessory(const std::string& name) const;
    engine::Object* GetCharacter(const std::string&) const {
        // Null until a configuration has been stored.
        return characterConfig ? characterConfig->character : nullptr;
    }
    static engine::Colour HexToColor(std::string text); // "#FF8000", "0xFF800080"
    static engine::Object* RecursiveFindChild(engine::Object& parent, const std::string& name);

    // Below the figure: its bones, and its parts in three groups.
    std::string rigParentName = "Base_J", meshBodyParentName = "Mesh_Group";
    std::string changablesParentName = "Changables", bareBodyParentName = "BareBodies",
                accessoryParentName = "Accessories";

private:
    engine::Routine Run(OnDone onDone);
    std::string Dress(engine::Object& figure) const; // an error, or an empty text
    void EnableChangables(engine::Object& parent, const std::vector<Changeable>& parts) const;
    // Takes the bones as well as the group, since Changeable::path names the bone that holds an
    // accessory.
    void EnableAccessories(engine::Object& parent, engine::Object& bones, const std::vector<Changeable>& parts) const;
    void ChangeLook(engine::Object& part, const Changeable& look) const;
    static void DisableAllChangables(engine::Object& parent);
    static void RemoveDisabledChilds(engine::Object& parent);

    engine::Ref<engine::Component> monoBehaviour; // runs the routine
    std::optional<Character> characterToCustomize;
    std::optional<CharacterConfig> characterConfig;
};

} // namespace CharacterCustomization
