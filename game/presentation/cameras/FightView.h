#pragma once
// Where cameras stand around two riders who fight: moves name them in their "cuts" (assets/fights/moves.json).
#include "engine/core/Maths.h"

#include <string>
#include <vector>

struct FightView {
    const char* name;
    engine::Vec3 offset, aim; // metres to the foe's side, up, forward
    float fieldOfView;
};
const std::vector<FightView>& FightViews();
const FightView* FindFightView(const std::string& name); // none for "back": the race's own camera
