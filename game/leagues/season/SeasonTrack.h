#pragma once
// All tiers of the season side by side, with the player's way along them. "Prefabs/SeasonTrack" in a layout.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class RowList;
}

class SeasonTrack : public engine::Component {
public:
    engine::Ref<engine::RowList> scroll;
    FIELDS(scroll)

    void OnEnable() override;

private:
    void Refresh();
    void RefreshWith(const std::string&) { Refresh(); }
    void ShowTier(engine::Object& row, int index) const;

    bool m_isPlaced = false; // at the tier that matters now
};
