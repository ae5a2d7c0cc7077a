#pragma once
// Films moments of a race one after another, a picture every tenth of a second:
//     build/dev/grindlap --race arena --autopilot on --seed 3 --moments "VFX_Character_Kick,
//         CriticalHit" --frames FOLDER [--wait 4] [--shots 12] [--feedback off]
// A moment is one of the table in the source, or an effect, which plays at the nearest opponent. Without feedback the
// same race is filmed for comparison.
#include "engine/core/Component.h"

#include <string>

class RaceMoments : public engine::Component {
public:
    void OnStart() override;

private:
    engine::Routine Run();
    void Show(const std::string& moment);
};
