#pragma once
// Shows the chosen race: its mode, name and track. Its layout is "Race/RacePlate".
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Label;
}

class RaceModeSign;

class RacePlate : public engine::Component {
public:
    engine::Ref<RaceModeSign> gameModeIcon;
    engine::Ref<engine::Label> selectedGameModeTitle, selectedTrackTitle;
    FIELDS(gameModeIcon, selectedGameModeTitle, selectedTrackTitle)
    void OnEnable() override;
};
