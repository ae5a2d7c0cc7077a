#pragma once
// Icons that are put together from parts for the item that they show.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/core/Names.h"

#include <string>

namespace VASK_COMPOSITE_ICONS {

NAMED_ENUM(CompositeIconType, Enhancer, Elements, TrainingCard, CharacterIcon)

class ICompositeIcons : public engine::Component {
public:
    void Init(const std::string& aID, bool aSize); // aSize: small; does nothing if it shows that already
    virtual CompositeIconType GetIconType() const = 0;

    std::string mID; // the item that it shows

protected:
    virtual void Draw(const std::string& id, bool isSmall) = 0;

private:
    bool m_isSmall = false;
};

// Whose item an enhancer or an upgrade metal is: everybody's, a class's or one superstar's.
struct ItemOwner {
    std::string characterClass; // none: everybody's
    std::string superstar;      // short name, if it is one's alone
};
ItemOwner FindOwner(const std::string& itemId, std::size_t endingLength); // "GIANT_ENHANCER", 9

} // namespace VASK_COMPOSITE_ICONS
