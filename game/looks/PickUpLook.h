#pragma once
// The model of a pick-up: a token that looks like the race's buttons, in a light that is seen from afar. Its origin is
// on the road.
#include "engine/core/Colour.h"
#include "engine/core/Template.h"

engine::Part& AddPickUpModel(engine::Part& parent, const std::string& kind); // "Health", "Nitro", "Money" or "Hype"

engine::Colour FindPickUpLight(const std::string& kind);

// Swings and bobs, so that riders always see its face.
class Hover : public engine::Component {
public:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    bool IsForShow() const override { return true; }

private:
    float m_height = 0;
    double m_shownAt = 0;
};
