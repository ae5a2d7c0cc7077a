#pragma once
// What a track adds to the race's effects: its own ones, places for them, and the colour of its dust.
#include "VFXDock.h"
#include "engine/core/Colour.h"

#include <string>

class EnvironmentVfxInfo : public engine::Component {
public:
    std::vector<std::string> m_vfxConfigNames;
    std::vector<ArenaVfxDockObject> m_dockList;
    engine::Colour m_dust = engine::Hex(0xE8B98A);

    static const EnvironmentVfxInfo* Current() { return s_current; } // none without a track
    void OnCreate() override { s_current = this; }
    void OnStart() override;

private:
    static inline engine::Ref<EnvironmentVfxInfo> s_current;
};
