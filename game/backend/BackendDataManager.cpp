#include "BackendDataManager.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"

REGISTER_COMPONENT(BackendDataManager)

void BackendDataManager::OnCreate() {
    instance = this;
    GetWorld().KeepAcrossScenes(GetObject());
}

void BackendDataManager::SetPlayerProfile(PlayerProfile a_profile) {
    a_profile.data.wallet.ContinueFrom(playerProfileData.data.wallet);
    playerProfileData = std::move(a_profile);
}

void BackendDataManager::SetPlayerInventory(PlayerInventory a_inventory) {
    if (a_inventory.data) a_inventory.superStar._SuperStarDetails = a_inventory.data->owned_items;
    playerInventoryData = std::move(a_inventory);
}

const PlayerLevelDetails& BackendDataManager::GetScores() {
    static const PlayerLevelDetails none;
    return instance ? instance->playerProfileData.data.scores : none;
}

int BackendDataManager::GetCurrency(std::string_view currency) {
    return instance ? instance->playerProfileData.data.wallet.GetCurrency(currency) : 0;
}
