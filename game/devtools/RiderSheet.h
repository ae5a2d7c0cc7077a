#pragma once
// The scene "RiderSheet": all that a rider's look must do, side by side in one picture.
//     ./play --scene RiderSheet --sheet bodies.png [--view bodies|faces|portraits|manners|cards|heroes|seats|bikes]
//     [--who KORINNA,TAMIRE]
// --view Won, or another manner, shows the cards of whoever behaves so.
#include "engine/core/Component.h"
#include "engine/graphics/Picture.h"

class FightBike;

class RiderSheet : public engine::Component {
public:
    std::vector<std::string> m_who; // a row each
    std::vector<engine::Ref<FightBike>> m_bikes;
    void OnStart() override;

private:
    engine::Routine Run();
};

void DefineRiderSheet();
