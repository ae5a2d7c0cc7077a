#include "RaceCasePopup.h"

#include "ChestPress.h"
#include "RaceChestManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/content/AssetDataManager.h"
#include "game/content/rewards/UIRewardObject.h"
#include "game/partners/ads/AdsManager.h"
#include "game/progression/GameItemCategory.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/WaitTexts.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(RaceCasePopup)

namespace {

constexpr std::size_t Columns = 6;
constexpr float HeightWithoutRows = 370, RowHeight = 204, LeastHeight = 760; // units

std::string Say(const char* term, int value) {
    return LocalizationUtility::InsertValueInString(LocalizationUtility::GetTermValue(term), std::to_string(value));
}

TextureTypes KindOf(const std::string& id) {
    const std::string type = GameItemCategory::Instance().GetItemCategoryType(id);
    return type == GameItemCategory::CHARACTER || type == GameItemCategory::STAMINA_PACK ? TextureTypes::Inventory
                                                                                         : TextureTypes::Currency;
}

} // namespace

void RaceCasePopup::Open(const Chest& chest, bool isReward) {
    RaceChestManager::Instance->SelectChest(chest.chest_id, isReward);
    UiPopup* popup = PopupManager::Instance->ShowToClose(ePopupName::RaceCasePopup, true);
    if (popup && popup->_TextTitle) popup->_TextTitle->SetTerm(chest.chestName);
}

void RaceCasePopup::OnEnable() {
    m_isWaiting = false;
    m_openedAt = GetWorld().m_time;
    const Chest* chest = RaceChestManager::Instance->GetSelectedChest();
    if (!chest) return;
    AssetDataManager::SetSprite(*raceCaseImage, chest->chest_id, TextureTypes::Lootbox);
    AssetDataManager::SetSprite(*keyImage, chest->key_id, TextureTypes::Currency, true);
    ShowPossibleRewards(*chest);
    OnFrame();
}

void RaceCasePopup::ShowPossibleRewards(const Chest& chest) {
    const auto& items = chest.chestItems.items;
    m_draws->SetText(Say("RACE_CASE_POPUP_DRAWS", chest.chestItems.draws));
    while (m_rewards->GetChildCount() < items.size()) GetWorld().Copy(m_rewards->GetChild(0), m_rewards);
    for (std::size_t i = 0; i < m_rewards->GetChildCount(); ++i) {
        Object& cell = m_rewards->GetChild(i);
        cell.SetActive(i < items.size());
        if (i >= items.size()) continue;
        auto& reward = *cell.GetChild(0).Get<UIRewardObject>();
        AssetDataManager::SetSprite(*reward.m_iconImage, items[i].item_type, KindOf(items[i].item_type), true);
        reward.SetValue(Number(items[i].percent, "0.#") + "%", "x" + std::to_string(items[i].units));
    }
    const std::size_t rows = (items.size() + Columns - 1) / Columns;
    m_panel->m_size.y = std::max(LeastHeight, HeightWithoutRows + RowHeight * static_cast<float>(rows));
}

void RaceCasePopup::ShowKeys(const Chest& chest) {
    const int keys = chest.GetCurrentKeys();
    keyCountTxt->SetText(std::to_string(keys) + "/" + std::to_string(chest.keyCost));
    keyFillerImg->m_fill = static_cast<float>(keys) / static_cast<float>(std::max(1, chest.keyCost));
}

// Every frame: a timer may run out while the player looks at it.
void RaceCasePopup::OnFrame() {
    RaceChestManager& chests = *RaceChestManager::Instance;
    Chest* chest = chests.GetSelectedChest();
    if (!chest) return;
    const bool isGranted = chests.IsRewardChestSelected && !chest->rewardChests.empty();
    const bool isFree = chest->boxType == ChestOpenType::AUTO && !isGranted;
    const ChestState state = isGranted ? ChestState::Collect : chest->GetState();
    const bool isTimer = state == ChestState::Timer, isCollecting = state == ChestState::Collecting;
    const int waiting = chest->CountWaiting(isGranted);
    countBadgeGO->SetActive(waiting > 1);
    countBadgeTxt->SetText(std::to_string(waiting));
    keyCountParentGO->SetActive(chest->boxType == ChestOpenType::MANUAL && !isGranted);
    ShowKeys(*chest);

    timerTxt->GetObject().SetActive(isTimer);
    timerTxt->SetText(Replace(Upper(WriteWait(chest->GetTimeRemaining())), ":", " "));
    if (isTimer) raceCaseInfoTxt->SetTerm("RACE_CASE_POPUP_TEXT_TIME_REMAINING_TEXT");
    else if (isCollecting)
        raceCaseInfoTxt->SetText(Say("RACE_CASE_POPUP_KEYS_REMAINING_TEXT", chest->keyCost - chest->GetCurrentKeys()) +
                                 "\n" + LocalizationUtility::GetTermValue("RACE_CASE_POPUP_CASE_INFO_TEXT"));
    else if (isFree) raceCaseInfoTxt->SetTerm("RACE_CASE_POPUP_FREE");
    else raceCaseInfoTxt->SetText("");

    m_act->GetObject().SetActive(!isTimer);
    const bool isWaiting = m_isWaiting || chests.IsOpening();
    m_act->SetInteractable(!isWaiting &&
                           (!isFree || AdsManager::IsAdAvailable(AdPlacements::RaceCase_Wooden, chest->chest_id)));
    m_actText->SetTerm(isCollecting                       ? "HOME_PLAY"
                       : state == ChestState::ClickToOpen ? "CHEST_OPEN"
                       : isFree                           ? "K_BUTTON_WATCH_AD"
                                                          : "K_BUTTON_CLAIM_NOW");
    m_gems->GetObject().SetActive(isTimer && !isFree);
    m_gems->SetInteractable(!isWaiting);
    currencyCountTxt->SetText(std::to_string(chest->GetGemsRequired()));
}

std::function<void()> RaceCasePopup::Unlock() {
    return IfAlive(this, [this] { m_isWaiting = false; });
}

bool RaceCasePopup::IsTooEarly() const { return GetWorld().m_time < m_openedAt + DoublePress; }

void RaceCasePopup::ClaimNow_BtnClicked() {
    Chest* chest = RaceChestManager::Instance->GetSelectedChest();
    if (!chest || IsTooEarly()) return;
    m_isWaiting = chest->boxType == ChestOpenType::MANUAL; // a video that is left early gives no answer
    if (PressChest(*chest, Unlock())) return;
    PopupManager::Instance->HideUiPopup();
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::PVPScreen);
}

void RaceCasePopup::OpenNowWithGemsBtnClicked() {
    const Chest* chest = RaceChestManager::Instance->GetSelectedChest();
    if (!chest || IsTooEarly()) return;
    m_isWaiting = true;
    OpenForGems(*chest, Unlock());
}
