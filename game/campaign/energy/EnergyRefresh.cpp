#include "EnergyRefresh.h"

#include "engine/core/TemplateFile.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/GameData.h"
#include "game/campaign/CampaignManager.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(EnergyRefresh)

bool EnergyRefresh::IsFull() { return CampaignManager::CampaignEnergy() >= CampaignManager::CampaignEnergy_max(); }

void EnergyRefresh::OnEnable() {
    CampaignEnergy::OnForceUpdateEnergy.Hear(this, &EnergyRefresh::ForceUpdateEnergy);
    ManageEnergyDisplay();
}

void EnergyRefresh::OnDisable() { m_isPlanned = false; }

TimeSpan EnergyRefresh::GetRemaining() const {
    const auto& data = BackendDataManager::instance;
    if (!data) return {};
    const DateTime due = data->playerProfileData.data.energy.end_time;
    return due + TimeSpan::FromSeconds(static_cast<double>(m_invokeDelay)) - OzyX::GameData::ServerNow();
}

void EnergyRefresh::ManageEnergyDisplay() {
    m_isPlanned = !IsFull() && GetRemaining().TotalSeconds() > static_cast<double>(m_invokeDelay);
}

// By the server's clock: game time stands still while the machine sleeps.
void EnergyRefresh::OnFrame() {
    if (!m_isPlanned || GetRemaining() > TimeSpan()) return;
    m_isPlanned = false;
    ForceUpdateEnergy();
}

void EnergyRefresh::ForceUpdateEnergy() {
    const auto onEnergy = [this, before = CampaignManager::CampaignEnergy()](const CampaignEnergy&) {
        ManageEnergyDisplay();
        OnRefreshed.Raise(before);
    };
    OzyXManager::instance->Campaign_GetEnergy(IfAlive(this, onEnergy), {});
}
