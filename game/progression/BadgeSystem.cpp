#include "BadgeSystem.h"

#include "game/backend/BackendDataManager.h"
#include "game/progression/StaminaDataManager.h"

BadgeSystem& BadgeSystem::Instance() {
    static BadgeSystem instance;
    return instance;
}

void BadgeSystem::SaveAll() {
    Instance().m_characterBadgeSystem.Save();
    StaminaDataManager::Instance().SaveBadgeData();
    if (BackendDataManager::instance) BackendDataManager::instance->playerProfileData.data.wallet.SaveBadgeData();
}
