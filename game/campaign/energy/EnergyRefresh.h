#pragma once
// Asks the server for the campaign energy when its next point is due, and says how long that still takes. Every widget
// that shows energy has one of its own.
#include "engine/core/Component.h"
#include "engine/core/DateTime.h"
#include "engine/core/Fields.h"

class EnergyRefresh : public engine::Component {
public:
    float m_invokeDelay = 1.7f; // seconds after the server's own time
    FIELDS(m_invokeDelay)

    engine::Event<int> OnRefreshed; // with the energy before

    static bool IsFull();
    engine::TimeSpan GetRemaining() const; // until it asks; negative when it is late
    void ManageEnergyDisplay();            // plans the next refresh
    void ForceUpdateEnergy();              // now

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    bool m_isPlanned = false;
};
