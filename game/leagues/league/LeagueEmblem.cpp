#include "LeagueEmblem.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(LeagueEmblem)

void LeagueEmblem::Show(int tierNo) {
    struct Sign {
        std::uint32_t colour;
        const char* icon;
    };
    static constexpr Sign signs[] = {{0x9A8F8A, "wheel"}, {0x8796B0, "wrench"}, {0xD98046, "wheel"},
                                     {0xC9D6E8, "bolt"},  {0x7FD8F0, "bike"},   {0xFFC629, "star"},
                                     {0xB48CFF, "skull"}, {0xFF6A50, "crown"}};
    const Sign& sign =
        signs[std::clamp<std::size_t>(static_cast<std::size_t>(std::max(tierNo, 1)), 1, std::size(signs)) - 1];
    m_shield->m_colour = Hex(sign.colour);
    m_sign->m_icon = sign.icon;
}
