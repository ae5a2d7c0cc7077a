#include "SuperstarPlate.h"

#include "MySuperStar.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"

#include <map>

using namespace engine;

REGISTER_COMPONENT(SuperstarPlate)

namespace {

struct ClassSign {
    const char *look, *icon;
};

const ClassSign& SignOf(const std::string& characterClass) {
    static const std::map<std::string, ClassSign> signs = {
        {"CHARACTER_STRIKER", {"fight", "fist"}},     {"CHARACTER_GIANT", {"violet", "skull"}},
        {"CHARACTER_TECHNICIAN", {"teal", "wrench"}}, {"CHARACTER_POWERHOUSE", {"orange", "shield"}},
        {"CHARACTER_HIGH_FLYER", {"pink", "bolt"}},
    };
    const auto found = signs.find(characterClass);
    return found == signs.end() ? signs.at("CHARACTER_STRIKER") : found->second;
}

} // namespace

void SuperstarPlate::Show(const MySuperStar& star) {
    const ClassSign& sign = SignOf(star.m_characterClass);
    m_name->SetTerm(star.m_displayName);
    m_class->SetTerm(star.m_characterClass);
    m_classTag->m_look = sign.look;
    m_classIcon->m_icon = sign.icon;
    m_power->SetText(Number(star.GetCurrentPower(), "#,##0"));
    Colour lit, dark;
    FindColour("gold", lit), FindColour("empty", dark);
    for (std::size_t i = 0; i < m_stars.size(); ++i)
        m_stars[i]->m_colour = static_cast<int>(i) < star.m_starLevel ? lit : dark;
}
