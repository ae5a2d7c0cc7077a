#include "ChestPress.h"

#include "LootCaseOpenScreen.h"
#include "RaceChestManager.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/partners/ads/AdsManager.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"
#include "game/shell/screens/ScreenController.h"

using namespace engine;

namespace {

constexpr AdPlacements Placement = AdPlacements::RaceCase_Wooden;

using Type = RaceChestResponseType;

void ShowContents() {
    if (SceneController::Instance->GetCurrentScene() != eScenes::MainMenu) return;
    const eScreens screen = SceneController::GetCurrentScreen();
    if (screen == eScreens::SearchingPlayersScreen || screen == eScreens::CampaignVsScreen)
        return;                                 // the race may be paid already
    if (screen == eScreens::LootCaseOpenScreen) // the next one
        return dynamic_cast<LootCaseOpenScreen&>(*ScreenController::Instance->GetCurrentScreen()).Begin();
    PopupManager::Instance->HideAll();
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::LootCaseOpenScreen);
}

// Bound to the manager, not to a button: players see what they paid for even if the button has gone. The button of a
// case that keys have bought stays, and can be pressed again once the list holds the case's timer.
void Listen(std::function<void()> onSettled) {
    RaceChestManager& chests = *RaceChestManager::Instance;
    chests.callback.Set(&chests, [onSettled = std::move(onSettled)](bool isSuccess, Type type) {
        const bool isFree = type == Type::eBuyAutoRaceChestData;
        if ((!isSuccess || type == Type::eRaceChestUserList) && onSettled) onSettled();
        if (!isSuccess) return;
        if (isFree) AnalyticsHandlerHelper::Ad_Watched(ToName(Placement), true);
        if (isFree || type == Type::eUnlockManualRaceChestData) ShowContents();
    });
}

void Buy(const std::string& id, bool hasWatchedAd, std::function<void()> onSettled) {
    Listen(std::move(onSettled));
    RaceChestManager::Instance->BuyChest(id, hasWatchedAd);
}

void Open(const Chest& chest, bool useGems, std::function<void()> onSettled) {
    const bool isGranted = !useGems && !chest.rewardChests.empty();
    Listen(std::move(onSettled));
    RaceChestManager::Instance->UnlockChest(chest.chest_id, isGranted ? chest.rewardChests.front() : chest.queue_id,
                                            useGems, isGranted);
}

} // namespace

bool PressChest(Chest& chest, std::function<void()> onSettled) {
    RaceChestManager::Instance->SelectChest(chest.chest_id, !chest.rewardChests.empty());
    const ChestState state = chest.rewardChests.empty() ? chest.GetState() : ChestState::Collect;
    if (state == ChestState::ClickToOpen) {
        Buy(chest.chest_id, false, std::move(onSettled));
        return true;
    }
    if (state != ChestState::Collect) return false;
    if (RaceChestManager::Instance->IsOpening()) return true; // a free one would ask for a second video
    if (chest.boxType == ChestOpenType::MANUAL || !chest.rewardChests.empty()) {
        Open(chest, false, std::move(onSettled));
    } else if (AdsManager::IsAdAvailable(Placement, chest.chest_id)) {
        const auto buy = [id = chest.chest_id, onSettled] { Buy(id, true, onSettled); };
        AdsManager::ShowRewardedAd(Placement, buy, chest.chest_id);
    } else {
        PopupManager::Instance->GenericErrorPopup("AD_UNAVAILABLE_BODY", 0, "AD_UNAVAILABLE");
    }
    return true;
}

void OpenForGems(const Chest& chest, std::function<void()> onSettled) {
    RaceChestManager::Instance->SelectChest(chest.chest_id, false);
    Open(chest, true, std::move(onSettled));
}
