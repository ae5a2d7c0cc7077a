#include "SuperstarPlate.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/content/AssetDataManager.h"
#include "game/content/icons/StarRow.h"
#include "game/progression/MySuperStar.h"

using namespace engine;

REGISTER_COMPONENT(SuperstarPlate)

void SuperstarPlate::Show(const MySuperStar& star) {
    const auto draw = [&](CompositeIconSpriteTypes part) {
        return AssetDataManager::GetCompositeIconSprites(star.m_characterClass, part);
    };
    m_name->SetTerm(star.m_displayName);
    m_class->SetTerm(star.m_characterClass);
    m_classTag->m_look = draw(CompositeIconSpriteTypes::Ribbons).look;
    m_classIcon->m_icon = draw(CompositeIconSpriteTypes::Icons).icon;
    m_power->SetText(Number(star.GetCurrentPower(), "#,##0"));
    m_stars->Show(star.m_starLevel);
}
