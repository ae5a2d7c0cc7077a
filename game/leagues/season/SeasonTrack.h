#pragma once
// All tiers of the season side by side, with the player's way along them. The last one does not scroll, so that the
// goal is always seen.
// "Prefabs/SeasonTrack" in a layout.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class RowList;
}

struct MilestoneDetails;

class SeasonTrack : public engine::Component {
public:
    engine::Ref<engine::RowList> scroll;
    engine::Ref<engine::Object> m_last;
    FIELDS(scroll, m_last)

    static int FindPlace(const MilestoneDetails& progress); // of the reward that waits, or else comes next
    void GoToNext();

    void OnEnable() override;

private:
    void Refresh();
    void RefreshWith(const std::string&) { Refresh(); }
    void ShowTier(engine::Object& row, int index) const;

    int m_place = -1; // of the tier that was shown last
};
