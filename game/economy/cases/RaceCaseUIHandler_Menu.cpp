#include "RaceCaseUIHandler_Menu.h"

#include "RaceChestManager.h"
#include "RaceChestUI_Menu.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"

using namespace engine;

REGISTER_COMPONENT(RaceCaseUIHandler_Menu)

void RaceCaseUIHandler_Menu::OnEnable() {
    for (std::size_t i = 0; i < GetObject().GetChildCount(); ++i) GetObject().GetChild(i).SetActive(false);
    mInitialized = false;
    const auto& chests = RaceChestManager::Instance;
    if (chests && !chests->IsUserListLoaded()) chests->GetUserChestList(); // the request at the start has failed
    Init();
}

void RaceCaseUIHandler_Menu::OnFrame() {
    if (!mInitialized) Init();
}

void RaceCaseUIHandler_Menu::Init() {
    const auto& chests = RaceChestManager::Instance;
    if (!chests || !chests->IsUserListLoaded()) return;
    mInitialized = true;
    std::size_t used = 0;
    for (const Chest& chest : chests->GetAllChests()) {
        if (chest.placementTag != ChestPlacementTag::LOOTBOX) continue;
        if (used == GetObject().GetChildCount()) GetWorld().Copy(GetObject().GetChild(0), &GetObject());
        Object& slot = GetObject().GetChild(used++);
        slot.m_name = chest.chest_id;
        slot.SetActive(true);
        slot.Get<RaceChestUI_Menu>()->Init(chest);
    }
}
