#include "RaceChestUI_Menu.h"

#include "ChestPress.h"
#include "RaceCasePopup.h"
#include "RaceChestManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/content/AssetDataManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/WaitTexts.h"

#include <cmath>

using namespace engine;

REGISTER_COMPONENT(RaceChestUI_Menu)

namespace {

// Rattles for a moment, then rests.
float Rattle(double time) {
    constexpr double Every = 2.2, Lasts = 0.5, Swings = 5;
    const double part = std::fmod(time, Every) / Lasts;
    return part < 1 ? static_cast<float>(9 * std::sin(part * Swings * FullTurn) * (1 - part)) : 0;
}

} // namespace

void RaceChestUI_Menu::Init(const Chest& aChest) {
    m_chest = aChest.chest_id;
    AssetDataManager::SetSprite(mainIcon->GetObject(), m_chest, TextureTypes::Lootbox);
    AssetDataManager::SetSprite(*keyImage, aChest.key_id, TextureTypes::Currency, true);
    if (m_name) m_name->SetTerm(aChest.chestName);
    OnFrame();
}

Chest* RaceChestUI_Menu::FindChest() const {
    const auto& chests = RaceChestManager::Instance;
    return chests ? chests->GetChestByID(m_chest) : nullptr;
}

void RaceChestUI_Menu::OnFrame() {
    Chest* chest = FindChest();
    if (!chest) return;
    const bool isGranted = !chest->rewardChests.empty(), isFree = chest->boxType == ChestOpenType::AUTO;
    const ChestState state = isGranted ? ChestState::Collect : chest->GetState();
    const bool canOpen = state == ChestState::Collect || state == ChestState::ClickToOpen;
    collectingFooterGO->SetActive(state == ChestState::Collecting);
    timerFooterGO->SetActive(state == ChestState::Timer);
    footerBG->SetActive(canOpen);
    mAdImageGO->SetActive(canOpen && isFree && !isGranted);
    mainIcon->m_angle = state == ChestState::Collect ? Rattle(GetWorld().m_time) : 0;
    const int waiting = chest->CountWaiting(isGranted);
    m_badge->SetActive(waiting > 1 && state != ChestState::Timer); // a timer shows its price there
    m_count->SetText(std::to_string(waiting));

    if (state == ChestState::Collecting) {
        const int keys = chest->GetCurrentKeys();
        keysInfoTxt->SetText(std::to_string(keys) + "/" + std::to_string(chest->keyCost));
        rollerImg->m_fill = static_cast<float>(keys) / static_cast<float>(chest->keyCost);
    } else if (state == ChestState::Timer) {
        timeRemainTxt->SetText(WriteWait(chest->GetTimeRemaining()));
        gemsRequiredTxt->GetObject().GetParent()->SetActive(!isFree);
        gemsRequiredTxt->SetText(std::to_string(chest->GetGemsRequired()));
    } else {
        availableTxt->SetTerm(state == ChestState::Collect ? "CHEST_COLLECT" : "CHEST_OPEN");
    }
}

void RaceChestUI_Menu::OnChestBtnClick() {
    Chest* chest = FindChest();
    if (chest && !PressChest(*chest)) ShowRaceCasePopup();
}

void RaceChestUI_Menu::ShowRaceCasePopup() {
    const Chest* chest = FindChest();
    if (!chest) return;
    RaceCasePopup::Open(*chest, !chest->rewardChests.empty());
    AnalyticsHandlerHelper::Button_Clicked(LocalizationUtility::GetTermValue(LocalizeKey::RACE_CASE_POPUP_TITLE_TEXT));
}
