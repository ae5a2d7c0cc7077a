#pragma once
// Dormant: what a figure wears, as a file describes it.
#include "engine/core/Json.h"

#include <optional>

namespace CharacterCustomization {

struct CharcterDataModel {
    struct Animation {
        std::vector<engine::JsonText> baseAnimations, specialAnimations;
        FIELDS(baseAnimations, specialAnimations)
    };
    struct Changeable {
        std::string name;                     // of the part's object
        std::vector<std::string> type, color; // of each material: its picture, and its colour in hexadecimal
        std::optional<std::vector<std::string>> type2, color2; // a team's mask and colour
        std::string path;                                      // the bone that holds it
        FIELDS(name, type, type2, color, color2, path)
    };
    struct Data {
        std::string type;
        std::vector<Changeable> bareBodies, changeables, accessories;
        std::optional<Animation> animation;
        FIELDS(type, bareBodies, changeables, accessories, animation)
    };
    struct Character {
        std::string id;
        Data data;
        FIELDS(id, data)
    };
    struct CharacterData {
        std::vector<Character> characters;
        FIELDS(characters)
    };
};

} // namespace CharacterCustomization
