#pragma once
// The player's campaign energy. The server keeps it and lets it grow.
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Fields.h"

struct CampaignEnergy {
    int energy = 0;
    int max_energy = 0;
    engine::DateTime current_time;
    engine::DateTime end_time; // UTC: when the server next changes the energy
    int days = 0;              // the remaining time in parts
    int hour = 0;
    int minutes = 0;
    int seconds = 0;
    FIELDS(energy, max_energy, current_time, end_time, days, hour, minutes, seconds)

    static inline engine::Event<> OnCampaignEnergyUpdated; // the profile's record was replaced
    static inline engine::Event<> OnForceUpdateEnergy;

    // Answers may overtake one another: an older one would take bought energy back.
    void Update(const CampaignEnergy& answer) {
        if (answer.current_time >= current_time) *this = answer;
        OnCampaignEnergyUpdated.Raise();
    }
};
