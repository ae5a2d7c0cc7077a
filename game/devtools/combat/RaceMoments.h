#pragma once
// Films moments of a race one after another, with ten pictures a second:
//     build/dev/grindlap --race arena --autopilot on --seed 3 --moments "VFX_Character_Kick,
//         CriticalHit" --frames FOLDER [--wait 4] [--shots 12] [--feedback off]
// A moment is a name from the table in the source, or an eVFXName, which plays at the nearest opponent. "--feedback
// off" leaves out PlayerFeedback, for comparison.
#include "engine/core/Component.h"

#include <string>

class RaceMoments : public engine::Component {
public:
    void OnStart() override;

private:
    engine::Routine Run();
    void Show(const std::string& moment);
};
