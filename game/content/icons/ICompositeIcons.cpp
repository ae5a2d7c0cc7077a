#include "ICompositeIcons.h"

#include "game/progression/CharacterManager.h"

#include <algorithm>

namespace VASK_COMPOSITE_ICONS {

void ICompositeIcons::Init(const std::string& aID, bool aSize) {
    if (aID == mID && aSize == m_isSmall) return;
    Draw(aID, aSize);
    mID = aID;
    m_isSmall = aSize;
}

ItemOwner FindOwner(const std::string& itemId, std::size_t endingLength) {
    static constexpr std::string_view classes[] = {"COMMON_1", "COMMON_2",   "COMMON_3",   "STRIKER",
                                                   "GIANT",    "TECHNICIAN", "POWERHOUSE", "HIGH_FLYER"};
    const std::string name = itemId.substr(0, itemId.size() - std::min(endingLength, itemId.size()));
    if (name == "COMMON") return {};
    if (std::ranges::find(classes, name) != std::end(classes)) return {"CHARACTER_" + name, {}};
    const MySuperStarGroup* group = CharacterManager::Instance().GetSuperStarGroup(name);
    return group ? ItemOwner{group->m_characterClass, name} : ItemOwner{};
}

} // namespace VASK_COMPOSITE_ICONS
