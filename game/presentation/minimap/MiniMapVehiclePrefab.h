#pragma once
// A bike on the minimap: an arrow for the player, a disc for each opponent.
#include "engine/core/Component.h"

namespace engine {
class Sprite;
}

class MiniMapVehiclePrefab : public engine::Component {
public:
    engine::Ref<engine::Sprite> m_outerCircle, m_innerCircle;
    void SetRenderingOrder(int orderIndex);
};

MiniMapVehiclePrefab& MakeMiniMapMarker(engine::Object* parent, bool isPlayer);
