#pragma once
// Plays the race's short effects: at an object, or at all places of a dock. Finished effects are reused.
#include "VFXDock.h"
#include "VFXObject.h"
#include "engine/core/Fields.h"

#include <functional>
#include <optional>
#include <string>

struct StructVFXData {
    eVFXName m_strVFXName = eVFXName::None;
    std::string m_VFXPrefab; // path of its template, whose outermost object has a VFXObject
    FIELDS(m_strVFXName, m_VFXPrefab)
};

struct VFXConfigData { // assets/VfxData/<name>.json
    std::vector<StructVFXData> m_VFXList;
    FIELDS(m_VFXList)
};

struct VfxObjectSyncer { // plays until its kill command is called
    eVFXName m_vfxName = eVFXName::None;
    engine::Ref<engine::Object> m_transform;
};

class VFXManager : public engine::Component {
public:
    static inline engine::Ref<VFXManager> Instance; // none outside a race

    engine::Ref<VFXDock> m_vfxDockInfo;
    FIELDS(m_vfxDockInfo)

    void PopulateVfxList(const std::vector<std::string>& a_configName); // earlier lists win
    void PopulateDockInfo(const std::vector<ArenaVfxDockObject>& a_dockList);

    using KillCommand = std::function<void()>;
    void PlayVFX(eVFXName a_vfxName, eVFXDocks a_dock);
    void PlayVFX(eVFXName a_vfxName, engine::Object* startPoint) { PlayVFX(a_vfxName, startPoint, VFXPlay{}); }
    // With an external kill it plays until the returned command is called, and cannot start there again meanwhile.
    KillCommand PlayVFX(eVFXName a_vfxName, engine::Object* startPoint, bool a_externalKillCallback, bool a_isSticky) {
        return PlayVFX(a_vfxName, startPoint,
                       VFXPlay{.isSticky = a_isSticky, .hasExternalKill = a_externalKillCallback});
    }
    KillCommand PlayVFX(eVFXName a_vfxName, engine::Object* a_startPoint, const VFXPlay& how);

    const StructVFXData* GetVFX(eVFXName name) const;
    VFXObject* IsVFXAvailableInPool(const std::string& a_name);
    void StopAllActiveVFXOfType(eVFXName _VFXType);

    bool ContainsObject(eVFXName name, const engine::Object* transform) const;
    void AddToSyncer(eVFXName name, engine::Object* transform) { m_vfxObjectSyncer.push_back({name, transform}); }
    void RemoveFromSyncer(eVFXName name, const engine::Object* transform);

    std::size_t GetPoolSize() const { return m_VFXPool.size(); }
    void OnCreate() override;
    void OnDestroy() override;

private:
    VFXObject* TakeObject(const std::string& prefab);

    std::vector<engine::Ref<VFXObject>> m_VFXPool;
    std::vector<StructVFXData> m_VFXList;
    std::vector<VfxObjectSyncer> m_vfxObjectSyncer;
};
