#include "EnergyRefresh.h"

#include "engine/core/TemplateFile.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/OzyXManager.h"
#include "game/campaign/CampaignManager.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(EnergyRefresh)

bool EnergyRefresh::IsFull() { return CampaignManager::CampaignEnergy() >= CampaignManager::CampaignEnergy_max(); }

void EnergyRefresh::OnEnable() {
    CampaignEnergy::OnForceUpdateEnergy.Hear(this, &EnergyRefresh::ForceUpdateEnergy);
    ManageEnergyDisplay();
}

void EnergyRefresh::OnDisable() { CancelInvoke(); }

TimeSpan EnergyRefresh::GetRemaining() const {
    const auto& data = BackendDataManager::instance;
    if (!data) return {};
    const DateTime due = data->playerProfileData.data.energy.end_time;
    return due + TimeSpan::FromSeconds(static_cast<double>(m_invokeDelay)) - DateTime::UtcNow();
}

void EnergyRefresh::ManageEnergyDisplay() {
    const double wait = GetRemaining().TotalSeconds();
    if (!IsFull() && wait > static_cast<double>(m_invokeDelay)) Invoke(&EnergyRefresh::ForceUpdateEnergy, wait);
}

void EnergyRefresh::ForceUpdateEnergy() {
    const auto onEnergy = [this, before = CampaignManager::CampaignEnergy()](const CampaignEnergy&) {
        CancelInvoke(&EnergyRefresh::ForceUpdateEnergy);
        ManageEnergyDisplay();
        OnRefreshed.Raise(before);
    };
    OzyXManager::instance->Campaign_GetEnergy(IfAlive(this, onEnergy), {});
}
