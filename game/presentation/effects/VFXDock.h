#pragma once
// Named places of a track, called docks, at which effects can play.
#include "eVFXName.h"
#include "engine/core/Object.h"

#include <vector>

struct ArenaVfxDockObject {
    eVFXDocks m_vfxDock = eVFXDocks::NONE;
    std::vector<engine::Ref<engine::Object>> m_dockObjects;
};

class VFXDock : public engine::Component {
public:
    std::vector<ArenaVfxDockObject> m_dockList;
    // Of the first entry with that name.
    std::vector<engine::Ref<engine::Object>> GetDockTransforms(eVFXDocks a_dock) const;
};
