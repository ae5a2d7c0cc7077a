#pragma once
#include "ICompositeIcons.h"

namespace engine {
class Label;
}
class StarRow;

namespace VASK_COMPOSITE_ICONS {

// A superstar in a ring of the class's colour.
class CharacterIcon : public ICompositeIcons {
public:
    engine::Ref<engine::Object> ring, characterImg, nameGO;
    engine::Ref<engine::Label> characterName;
    engine::Ref<StarRow> stars;
    FIELDS(ring, characterImg, nameGO, characterName, stars)
    CompositeIconType GetIconType() const override { return CompositeIconType::CharacterIcon; }

protected:
    void Draw(const std::string& id, bool isSmall) override; // a small one has no name
};

} // namespace VASK_COMPOSITE_ICONS
