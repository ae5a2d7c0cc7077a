/*
 * Keeps a list of known effects and a pool of effect objects, and plays from both. A call looks up
 * the effect by name, takes an idle object made from its template or makes a new one, and leaves
 * it to that object to place and time itself. Effects with an external kill are also noted as
 * pairs of name and start point, and a noted pair blocks a second start until it is removed.
 */
#include "VFXManager.h"

#include "engine/core/Log.h"
#include "engine/core/Template.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/storage/GameFile.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(VFXManager)

void VFXManager::OnCreate() { Instance = this; }

void VFXManager::OnDestroy() {
    // Another manager may have taken over Instance by now, and must keep it.
    if (Instance == this) Instance = nullptr;
}

void VFXManager::PopulateVfxList(const std::vector<std::string>& a_configName) {
    for (const std::string& name : a_configName) {
        const std::string file = "assets/VfxData/" + name + ".json";
        // A name without a file is skipped, and the rest of the list still loads.
        if (!FileExists(GameFolder() + file)) continue;
        const auto list = ReadGameFile<VFXConfigData>(file).m_VFXList;
        for (const StructVFXData& effect : list) FindTemplate(effect.m_VFXPrefab); // made now, not during the race
        m_VFXList.insert(m_VFXList.end(), list.begin(), list.end());
    }
}

void VFXManager::PopulateDockInfo(const std::vector<ArenaVfxDockObject>& a_dockList) {
    auto& docks = m_vfxDockInfo->m_dockList;
    docks.insert(docks.end(), a_dockList.begin(), a_dockList.end());
}

void VFXManager::PlayVFX(eVFXName a_vfxName, eVFXDocks a_dock) {
    // Each place gets an object of its own, as the one just started is no longer idle.
    for (const auto& place : m_vfxDockInfo->GetDockTransforms(a_dock)) PlayVFX(a_vfxName, place);
}

VFXManager::KillCommand VFXManager::PlayVFX(eVFXName a_vfxName, Object* a_startPoint, const VFXPlay& how) {
    // Checked before an object is taken, so a refused call leaves the pool as it was.
    if (!a_startPoint || (how.hasExternalKill && ContainsObject(a_vfxName, a_startPoint))) return nullptr;
    const StructVFXData* effect = GetVFX(a_vfxName);
    VFXObject* object = effect ? TakeObject(effect->m_VFXPrefab) : nullptr;
    if (!object) return nullptr;
    if (how.hasExternalKill) AddToSyncer(a_vfxName, a_startPoint);
    // Init comes first, because Play reads the name and the parent that it sets.
    object->Init(GetObject(), a_vfxName);
    return object->Play(*a_startPoint, how);
}

// The result points into m_VFXList, so it must not be kept while more lists are added.
const StructVFXData* VFXManager::GetVFX(eVFXName name) const {
    const auto found = std::ranges::find(m_VFXList, name, &StructVFXData::m_strVFXName);
    return found == m_VFXList.end() ? nullptr : &*found;
}

// Compares the name of the object, not the effect's, so effects that share a template share its
// idle objects too.
VFXObject* VFXManager::IsVFXAvailableInPool(const std::string& a_name) {
    std::erase_if(m_VFXPool, [](const auto& object) { return !object; }); // destroyed with the object they stuck to
    const auto found = std::ranges::find_if(
        m_VFXPool, [&](const auto& object) { return object->IsAvailable() && object->GetObject().m_name == a_name; });
    return found == m_VFXPool.end() ? nullptr : found->Get();
}

// An idle object of the pool, else a new one.
VFXObject* VFXManager::TakeObject(const std::string& prefab) {
    const Template part = FindTemplate(prefab);
    if (!part) return LogOnce("There is no effect called " + prefab), nullptr;
    if (VFXObject* resting = IsVFXAvailableInPool(part->name)) return resting;
    Object* made = GetWorld().Instantiate(part, &GetObject());
    VFXObject* object = made ? made->Get<VFXObject>() : nullptr;
    if (object) m_VFXPool.push_back(object);
    return object;
}

void VFXManager::StopAllActiveVFXOfType(eVFXName _VFXType) {
    // A copy, so that changes to the pool while effects stop can't upset the loop.
    const auto pool = m_VFXPool;
    for (const auto& object : pool)
        if (object && object->GetObject().IsActive() && object->GetName() == _VFXType) object->StopVFX();
}

bool VFXManager::ContainsObject(eVFXName name, const Object* transform) const {
    return std::ranges::any_of(m_vfxObjectSyncer, [&](const VfxObjectSyncer& entry) {
        return entry.m_transform && entry.m_vfxName == name && entry.m_transform == transform;
    });
}

// Also drops entries whose object is gone, which ContainsObject merely passes over.
void VFXManager::RemoveFromSyncer(eVFXName name, const Object* transform) {
    std::erase_if(m_vfxObjectSyncer, [&](const VfxObjectSyncer& entry) {
        return !entry.m_transform || (entry.m_vfxName == name && entry.m_transform == transform);
    });
}
