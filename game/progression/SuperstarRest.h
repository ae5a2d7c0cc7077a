#pragma once
// On the server, stamina, bike health and campaign energy recover with time. While the menu is open, this fetches them
// whenever they have grown and updates all screens that show them.
#include "engine/core/Component.h"
#include "engine/core/DateTime.h"

#include <optional>

class SuperstarRest : public engine::Component {
public:
    static inline engine::Event<int> OnEnergyGrown; // with the energy before

    void OnStart() override;
    void OnFrame() override;

private:
    struct Question {
        void (SuperstarRest::*ask)();
        std::optional<engine::DateTime> due{}; // by the server's clock; none while nothing has to grow
    };
    void AskForSuperstars();
    void AskForEnergy();
    static void AskAgain(Question& question, int seconds); // 0: never, all are full

    Question m_superstars{&SuperstarRest::AskForSuperstars}, m_energy{&SuperstarRest::AskForEnergy};
};
