/*
 * Finds the objects of a dock by its name, and gives an empty list for an unknown one.
 */
#include "VFXDock.h"

#include "engine/core/TemplateFile.h"

#include <algorithm>

REGISTER_COMPONENT(VFXDock)

std::vector<engine::Ref<engine::Object>> VFXDock::GetDockTransforms(eVFXDocks a_dock) const {
    const auto found = std::ranges::find(m_dockList, a_dock, &ArenaVfxDockObject::m_vfxDock);
    return found == m_dockList.end() ? std::vector<engine::Ref<engine::Object>>{} : found->m_dockObjects;
}
