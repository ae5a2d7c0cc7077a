#pragma once
// The scene "RiderSheet": saves one picture that compares riders' bodies, faces, gestures or bikes.
//     ./play --scene RiderSheet --sheet bodies.png [--view bodies|faces|portraits|manners|cards|heroes|seats|bikes]
//     [--who KORINNA,TAMIRE]
// "--view Won", or any other RiderManner, shows cards with that gesture.
#include "engine/core/Component.h"
#include "engine/graphics/Picture.h"

class FightBike;

class RiderSheet : public engine::Component {
public:
    std::vector<std::string> m_who; // short names, one a row
    std::vector<engine::Ref<FightBike>> m_bikes;
    void OnStart() override;

private:
    engine::Routine Run();
};

void DefineRiderSheet();
