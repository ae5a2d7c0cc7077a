#pragma once
// Presses buttons by the names of their objects, one every two seconds, as a finger would:
//     build/dev/grindlap --press "Superstars, Back, Play" --picture shot.png --seconds 12
// "Escape" is the key; a number waits that many seconds.
#include "engine/core/Component.h"

class AutoPress : public engine::Component {
public:
    void OnStart() override;

private:
    engine::Routine Run(std::vector<std::string> names);
};
