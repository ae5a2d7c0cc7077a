#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Template.h"

// A figure at the road that points at what comes along, and cheers on request.
class Mascot : public engine::Component {
public:
    static engine::Part MakePart();
    void Cheer();
    void Clap() { ++m_claps; } // called by the clip
    HANDLERS(Clap)
    void OnStart() override;

    int m_claps = 0;

private:
    void Point(const engine::Vec3& aim);
};
