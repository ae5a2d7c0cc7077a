#pragma once
// What the season pass brings, beside its rewards. "Prefabs/SeasonPerks" in a layout.
#include "engine/core/Component.h"

class SeasonPerks : public engine::Component { // its children are SeasonPerkItems, of which the layout has the first
public:
    void OnEnable() override;

private:
    void Refresh(const std::string& = {});
};
