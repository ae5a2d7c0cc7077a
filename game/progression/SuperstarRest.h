#pragma once
// On the server, stamina, bike health and campaign energy recover with time. While the menu is open, this fetches them
// whenever they have grown and updates all screens that show them.
#include "engine/core/Component.h"

class SuperstarRest : public engine::Component {
public:
    void OnStart() override;

private:
    void AskForSuperstars();
    void AskForEnergy();
    void AskAgain(void (SuperstarRest::*question)(), int seconds); // 0: never, all are full
};
