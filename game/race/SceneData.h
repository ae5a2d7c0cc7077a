#pragma once
// The parameters of the running race.
#include "SceneClassDataParameters.h"

enum class RACE_MODE : int;

struct SceneData {
    RACE_MODE raceMode{};
    SceneClassDataParameters sceneDataParameter;
};
