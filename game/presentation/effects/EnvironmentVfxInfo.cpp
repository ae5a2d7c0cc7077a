/*
 * Hands the track's effect lists and docks to the effects manager.
 */
#include "EnvironmentVfxInfo.h"

#include "VFXManager.h"

void EnvironmentVfxInfo::OnStart() {
    if (!VFXManager::Instance) return;
    VFXManager::Instance->PopulateVfxList(m_vfxConfigNames);
    VFXManager::Instance->PopulateDockInfo(m_dockList);
}
