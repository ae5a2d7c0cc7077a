#include "BadgeSystem.h"

#include "game/backend/BackendDataManager.h"
#include "game/progression/StaminaDataManager.h"

BadgeSystem& BadgeSystem::Instance() {
    static BadgeSystem instance;
    return instance;
}

void BadgeSystem::SaveAll() {
    const BackendDataManager* backend = BackendDataManager::instance;
    if (!backend || backend->playerProfileData.data.id.empty()) return; // the stored counts were never loaded
    Instance().m_characterBadgeSystem.Save();
    StaminaDataManager::Instance().SaveBadgeData();
    backend->playerProfileData.data.wallet.SaveBadgeData();
}
