#pragma once
// Which race it is: the sign of its mode, its name and its track. "Race/RacePlate" in a layout.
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
