#pragma once
// The chosen superstar's stamina, and the packs that restore it.
#include "game/shell/popups/UiPopup.h"

#include <memory>

namespace engine {
class Shape;
}

class MySuperStar;

class StarPowerPopup : public UiPopup {
public:
    engine::Ref<engine::Label> CharNameText, staminaValue;
    engine::Ref<engine::Object> charatcerProfilePic, m_packParent; // the latter's first card is copied
    engine::Ref<engine::Shape> staminaFill;
    MORE_FIELDS(UiPopup, CharNameText, staminaValue, charatcerProfilePic, m_packParent, staminaFill)
    MORE_HANDLERS(UiPopup, ClosePopup)

    void ClosePopup();
    void OnEnable() override;
    void OnDisable() override;

private:
    void UpdatedStaminaValues(MySuperStar& a_superStar);
    void PopulateStaminaPacks();

    std::shared_ptr<MySuperStar> m_mySuperStar;
};
