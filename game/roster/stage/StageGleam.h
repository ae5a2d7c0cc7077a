#pragma once
// The effect of an upgrade on the menus' stage: a light that runs over the bike, sparks, and a growing ring.
#include "engine/core/Component.h"
#include "engine/core/Template.h"

class StageGleam : public engine::Component {
public:
    void Play();
    void OnCreate() override;

private:
    engine::Object& Below(const char* name) const { return *GetObject().Find(name); }
};

void AddStageGleam(engine::Part& scene); // "Gleam", on the stage's ground
