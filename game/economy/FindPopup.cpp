#include "FindPopup.h"

#include "RecommendedPackItem.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "game/content/AssetDataManager.h"
#include "game/content/StaticFiles.h"
#include "game/content/rewards/RewardList.h"
#include "game/economy/cases/RaceChestManager.h"
#include "game/progression/CharacterManager.h"
#include "game/roster/superstars/FindRequest.h"
#include "game/shell/screens/ScreenController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(FindPopup)

namespace {

enum class Owner { Everybody, Class, Superstar };

// Whom an enhancer, a metal or a training card serves.
Owner FindOwner(const std::string& item) {
    if (item.starts_with("COMMON")) return Owner::Everybody;
    const std::string name = item.substr(0, item.find(item.ends_with("_UPGRADE_METAL") ? "_UPGRADE_METAL"
                                                      : item.ends_with("_ENHANCER")    ? "_ENHANCER"
                                                                                       : "_TRAINING"));
    return CharacterManager::Instance().GetSuperStarGroup(name) ? Owner::Superstar : Owner::Class;
}

// Text key: who gives it.
std::string FindSource(const std::string& item) {
    static constexpr const char* ByOwner[] = {"FIND_COMMON", "FIND_CLASS", "FIND_SUPERSTAR"};
    if (const auto rider = CharacterManager::Instance().GetMySuperStar(item)) {
        // The roster shows superstars with most stars, but whoever is not on the team yet joins with one.
        const auto& team = CharacterManager::Instance().OwnedSuperStars();
        const bool isOnTeam =
            std::ranges::count(team, rider->m_characterShortName, &MySuperStar::m_characterShortName) > 0;
        return isOnTeam && rider->m_starLevel > 1 ? "FIND_STARRED_RIDER" : "FIND_RIDER";
    }
    const Owner owner = FindOwner(item);
    return owner == Owner::Class && item.ends_with("_TRAINING") ? "FIND_CLASS_TRAINING"
                                                                : ByOwner[static_cast<int>(owner)];
}

// Packs name the items of the selected superstar by kind: "CLASS_ENHANCER".
std::string FindPackType(const std::string& item) {
    const Owner owner = FindOwner(item);
    if (owner == Owner::Everybody || item.ends_with("_TRAINING")) return item;
    const std::string kind = item.ends_with("_ENHANCER") ? "_ENHANCER" : "_UPGRADE_METAL";
    return (owner == Owner::Class ? "CLASS" : "SUPERSTAR") + kind;
}

void GoTo(eScreens screen) { ScreenController::Instance->ShowScreen(screen); }

} // namespace

void FindPopup::OnEnable() {
    const auto* request = std::any_cast<FindRequest>(&myCustonData);
    if (!request) return;
    const bool isRider = CharacterManager::Instance().GetMySuperStar(request->item) != nullptr;
    AssetDataManager::SetSprite(*m_picture, request->item, isRider ? TextureTypes::Inventory : TextureTypes::Currency);
    m_itemName->SetText(GetItemName(request->item));
    m_source->SetTerm(FindSource(request->item));
    m_store->SetActive(ScreenController::HasScreen(eScreens::StoreScreen));
    m_inventory->SetActive(ScreenController::HasScreen(eScreens::InventoryScreen));
    ShowPacks(isRider ? "" : request->item);
}

// The layout has the first card, which is copied for the others.
void FindPopup::ShowPacks(const std::string& item) {
    std::vector<const RecommendedPackDataDetails*> packs;
    const auto& files = StaticFiles::Instance;
    if (files && !item.empty()) {
        const RecommendedPackData& all = files->m_recommendedPackdata.data;
        for (const auto* list : {&all.m_enhancer, &all.m_upgradeMetal, &all.m_trainingCard})
            for (const auto& pack : *list)
                if (pack.item_type == FindPackType(item)) packs.push_back(&pack);
    }
    m_panel->m_size.y = packs.empty() ? 500.0f : 820.0f;
    while (m_itemParent->GetChildCount() < packs.size()) GetWorld().Copy(m_itemParent->GetChild(0), m_itemParent);
    for (std::size_t i = 0; i < m_itemParent->GetChildCount(); ++i) {
        Object& card = m_itemParent->GetChild(i);
        card.SetActive(i < packs.size());
        if (i >= packs.size()) continue;
        card.m_name = packs[i]->id;
        card.Get<RecommendedPackItem>()->Init(*packs[i], item);
    }
}

void FindPopup::OnFirstBtnClicked() {
    const auto* request = std::any_cast<FindRequest>(&myCustonData);
    ScreenController::Instance->ShowStore(request ? request->storeTab : eStoreTabs::None);
    ButtonPressInvoke(1);
}

void FindPopup::OnSecondBtnClicked() {
    GoTo(eScreens::CampaignModeScreen);
    ButtonPressInvoke(2);
}

void FindPopup::OnThirdBtnClicked() {
    GoTo(eScreens::InventoryScreen);
    ButtonPressInvoke(3);
}
