#pragma once
// Stamina, bikes and campaign energy come back with time, by the server's rule. While the menu is open this asks for
// them whenever they have grown, and every screen that shows them counts along.
#include "engine/core/Component.h"

class SuperstarRest : public engine::Component {
public:
    void OnStart() override;

private:
    void AskForSuperstars();
    void AskForEnergy();
    void AskAgain(void (SuperstarRest::*question)(), int seconds); // 0: nothing is left to grow
};
