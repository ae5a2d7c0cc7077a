#pragma once
// The track around the player from above: the road's line, start and finish, and a marker for each bike.
#include "engine/core/Object.h"

#include <vector>

class AllVehicleManager;
class CheckPoint;
class MiniMapController;

class VehicleMiniMapManager : public engine::Living {
public:
    explicit VehicleMiniMapManager(AllVehicleManager& allVehicleManager);
    void FixedUpdateMiniMap(); // the race loop's step

    void EnableMiniMap(); // never in the first tutorial race
    void DisableMiniMap();
    bool IsMiniMapActive() const { return m_canUpdate; }

private:
    void AddMarkers();
    void AddLine(const CheckPoint& checkPoint, const char* name) const;
    void OnCountDownStart();
    void OnGameOver();
    void Show(bool isShown);

    AllVehicleManager& m_allVehicleManager; // it owns this
    engine::Ref<MiniMapController> m_parts;
    engine::Ref<engine::Object> m_camTrans;
    std::vector<engine::Ref<engine::Object>> m_minimapVehicles; // in the order of the race's bikes
    bool m_canUpdate = false, m_isOver = false;
};

// Where the road's line runs: from start to finish, and beyond both where they differ.
std::vector<engine::Vec3> FindRoadLine(const CheckPoint& start, const CheckPoint& end);
