#pragma once
// Dormant: a figure that is dressed as assets/CharactersData.json says. To look at: ./play --scene CharacterCreator
#include "CharacterCustomizer.h"
#include "engine/core/Template.h"

namespace CharacterCustomization {

// Where the figures, their pictures and their description come from.
struct CharacterCustomizeSetting {
    static CharacterCustomizeSetting& Instance();
    std::string GetCharacterDetail() const;
    engine::Template GetMasterCharacter(const std::string& name) const;
    engine::PictureRef GetTexture(const std::string& folder, const std::string& name) const;
    engine::Template GetAccessory(const std::string& folder, const std::string& name) const;
};

class CharacterCreator : public engine::Component {
public:
    void OnStart() override;
    void OnCharacterCustomized(const CharacterCustomizer::Result& result);

private:
    std::optional<CharacterCustomizer> m_customizer;
};

} // namespace CharacterCustomization
