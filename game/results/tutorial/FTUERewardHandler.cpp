/*
 * Leads through the reward pages as a small state machine, whose m_currentPage tells a returning
 * OnEnable where it left off. After the first race the order is superstarPack, lootbox, unlock,
 * training, ignisia, upgrade, where lootbox and unlock hand over to other screens. Otherwise it is
 * preregistration, for users marked so, and then phiskit. SetRewards builds the items before the
 * first page of either path, and ShowPage only switches them on and off. The last page reports the
 * stage through SetStatus, and OnSuccess applies the reply and moves on.
 */
#include "FTUERewardHandler.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/audio/SoundController.h"
#include "game/backend/BackendDataManager.h"
#include "game/content/rewards/RewardList.h"
#include "game/content/rewards/UIRewardObject.h"
#include "game/economy/cases/CaseLook.h"
#include "game/economy/cases/RaceChestManager.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/lobby/RaceManager.h"
#include "game/progression/GameItemCategory.h"
#include "game/race/InGameSceneManager.h"
#include "game/records/FTUERewardData.h"
#include "game/roster/superstars/UiSuperstarUnLockScreen.h"
#include "game/shell/GameManager.h"
#include "game/shell/PlayerPrefsPlus.h"
#include "game/shell/scenes/LoadingScene.h"
#include "game/shell/scenes/SceneController.h"
#include "game/shell/screens/MenuBGController.h"
#include "game/tutorial/FTUEManager.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(FTUERewardHandler)

namespace {

using Page = FTUERewardHandler::ePages;
using SavePoint = FTUEManager::eSavePoints;

constexpr int RaceStage = 2, RewardStage = 3; // of the first race, and of its rewards
constexpr const char* Case = "CHAMPION_CASE"; // that holds the superstar

// Places in the rewards count the inventory first and then the currency, as SetRewards adds them:
// with 2 inventory items, place 2 is the first currency. Changing that order changes what the
// pages show. The pages lootbox and unlock have no entry, which makes ShowPage hide everything.
struct PageLook {
    Page page;
    const char *header, *description; // none: hidden
    const char* colour;
    std::vector<std::size_t> rewards; // by their place in the stage's list
    bool showsPack;
    const char *button, *step; // the button's text, and what analytics is told of its press
};
// clang-format off
const std::vector<PageLook> Looks{
    {Page::superstarPack, "KEY_YOU_RECIEVED", nullptr, "white", {}, true, "OPEN", "Click_Open(Reward)"},
    {Page::training, "KEY_YOU_RECIEVED", "KEY_TRANING_KIT_DESCRIPTION", "white", {1, 2, 3}, false, "Continue", "Click_use_Training_Kit"},
    {Page::ignisia, "KEY_YOU_RECIEVED", "KEY_IGNISIA_DESCRIPTION", "white", {4}, false, "Continue", "Click_use_Insignia"},
    {Page::upgrade, "KEY_UPGRADE", "KEY_UPGRADE_DESCRIPTION", "gold", {0}, false, "Continue", "Click_Aquired_Superstar"},
    {Page::preregistration, "KEY_PRERAGISTRATION_HEADER", nullptr, "white", {}, true, "Continue", nullptr},
    {Page::phiskit, "KEY_PHISKIT", "KEY_PHYSKIT_DESCRIPTION", "white", {0, 1, 2, 3, 4, 5, 6, 7}, false, "Continue", nullptr},
};
// clang-format on

bool IsAfterFirstRace() {
    // The earlier save point counts too, as it is still set when the race's own report has failed.
    const SavePoint point = FTUEManager::Instance->m_currentSavePoint;
    return point == SavePoint::FTUE_LOGIN_COMPLETE || point == SavePoint::FTUE_INGAME_LAUNCH;
}

// After a race, a case's sounds are not loaded.
void TakeMenuSounds() {
    SoundController& sound = *SoundController::pInstance();
    sound.m_customBankLoader.LoadMenuBankSet();
    sound.m_SoundHelper.StopBgSFX(BGMusicType::GameBgMusic);
    sound.PlayMenuMusic();
}

void Log(const char* step) { AnalyticsHandlerHelper::Campaign_FTUE(step); }

} // namespace

// ---- Which page comes next.

void FTUERewardHandler::OnEnable() {
    // A successful report leaves the flag set, so without this the button would stay dead on the
    // next visit.
    m_isReporting = false;
    LoadingScene::OnRemoveLoadingScreen.Raise(eScenes::None); // the game's start may lead here
    TakeMenuSounds();
    if (IsAfterFirstRace()) return ChangeState(ChooseFirstRacePage());
    SetRewards();
    ChangeState(PlayerPrefsPlus::GetBool("IsPreRegisteredUser") ? Page::preregistration : Page::phiskit);
}

Page FTUERewardHandler::ChooseFirstRacePage() {
    // The page that was left tells where the player comes from: after the case the superstar
    // follows, after her the training items. The comma logs the step first and then yields the
    // page. Any other page starts over with fresh rewards.
    if (m_currentPage == Page::lootbox) return Log("Click_Continue"), Page::unlock;
    if (m_currentPage == Page::unlock) return Log("Click_Continue_Superstar"), Page::training;
    FTUEManager::Instance->m_currentStage = RewardStage; // even if the race's own report has failed
    SetRewards();
    return Page::superstarPack;
}

void FTUERewardHandler::ChangeState(Page page) {
    m_currentPage = page;
    // The case opens on another screen, so this one's pages are left as they are.
    if (page == Page::lootbox) return OpenCase();
    ShowPage(page);
    if (page == Page::unlock) Invoke(&FTUERewardHandler::IntroduceSuperstar, 0); // once this screen is open
}

void FTUERewardHandler::OncontinueClick() {
    // A second press during a report would send it twice, and OnSuccess would then raise the stage
    // twice.
    if (m_isReporting) return;
    if (const auto& race = InGameSceneManager::Instance) race->DisableAllVehicleManager();
    MenuBGController::OnUnloadScene.Raise(GamePlayDataManager::Instance().m_selectedScene, "FTUERewardHandler");
    ButtonClicked("Continue");
    const auto look = std::ranges::find(Looks, m_currentPage, &PageLook::page);
    // Pages without a step in the table are not logged.
    if (look != Looks.end() && look->step) Log(look->step);
    switch (m_currentPage) {
    case Page::superstarPack: return ChangeState(Page::lootbox);
    case Page::training: return ChangeState(Page::ignisia);
    case Page::ignisia: return ChangeState(Page::upgrade);
    case Page::preregistration: return ChangeState(Page::phiskit);
    case Page::upgrade:
    case Page::phiskit: return SetStatus(FTUEManager::Instance->m_currentStage);
    // These two have no button of their own. They are left through OnEnable or IntroduceSuperstar.
    case Page::lootbox:
    case Page::unlock: break;
    }
}

// ---- What the pages show.

void FTUERewardHandler::SetRewards() {
    m_case->m_picture = MakeCasePicture(FindCaseShow(Case));
    // Items of an earlier call must go, or the new ones would be added behind them and the table's
    // places would point at the old.
    GetWorld().DestroyChildren(*m_rewardItemHolder);
    // Stays empty if the stage holds no superstar, which IntroduceSuperstar takes as a sign to
    // skip her.
    m_charId.clear();
    data = FTUEManager::Instance->GetFtueReward(FTUEManager::Instance->m_currentStage);
    // Without data the pages still open, but with no items.
    if (!data || !data->reward_items) return;
    for (const GameItem& item : Items(data->reward_items->inventory)) {
        AddReward({item.id, item.units, TextureTypes::Inventory});
        if (GameItemCategory::Instance().GetItemCategoryType(item.id) == GameItemCategory::CHARACTER)
            m_charId = item.id;
    }
    for (const GameItem& item : Items(data->reward_items->currency))
        AddReward({item.id, item.units, TextureTypes::Currency});
}

void FTUERewardHandler::AddReward(const ShownReward& reward) {
    // Copies start hidden, since which of them are seen depends on the page.
    Object* object = GetWorld().Copy(*m_rewardObject, m_rewardItemHolder);
    object->Get<UIRewardObject>()->Show(reward);
    object->SetActive(false);
}

void FTUERewardHandler::ShowPage(Page page) {
    Object& holder = *m_rewardItemHolder;
    // All pages share these objects, so those of the last page are hidden first: from training to
    // ignisia, places 1 to 3 go and 4 comes.
    for (std::size_t i = 0; i < holder.GetChildCount(); ++i) holder.GetChild(i).SetActive(false);
    const auto look = std::ranges::find(Looks, page, &PageLook::page);
    m_page->SetActive(look != Looks.end()); // else another screen is about to take over
    if (look == Looks.end()) return;
    m_superStarPack->SetActive(look->showsPack);
    m_packWords->SetActive(page == Page::superstarPack);
    m_descriptionText->GetObject().SetActive(look->description);
    m_headerText->SetTerm(look->header);
    m_descriptionText->SetTerm(look->description ? look->description : "");
    FindColour(look->colour, m_descriptionText->m_colour);
    m_continueButtonText->SetTerm(look->button);
    // Places beyond the list are skipped. With 3 items, the training page shows places 1 and 2 but
    // no 3.
    for (const std::size_t index : look->rewards)
        if (index < holder.GetChildCount()) holder.GetChild(index).SetActive(true);
}

void FTUERewardHandler::OpenCase() {
    RaceChestManager& chests = *RaceChestManager::Instance;
    // The case's screen takes its contents from this manager, so they are set before it is opened.
    // A stage without data gives an empty reward.
    chests.rewardsRecieved = data && data->reward_items ? *data->reward_items : RewardItem();
    chests.liquidated.clear();
    chests.lastUnlockedChestInfo = {.chestOpened = Case};
    chests.IsRewardChestSelected = false;
    SceneController::Instance->ShowScreen(eScreens::LootCaseOpenScreen);
    m_requiredBgType = eUiBgType::NONE; // keeps the case's scene until the superstar is presented
}

void FTUERewardHandler::IntroduceSuperstar() {
    m_requiredBgType = eUiBgType::BG_2D_1;
    // The exchange marks the superstar as presented and returns the old value: the first call goes
    // on to present her, a later one goes straight to training. With an empty id it is not
    // evaluated, so the mark stays unset.
    if (m_charId.empty() || std::exchange(isShown, true)) {
        // Here no other screen opens, so the background that OpenCase had switched off is
        // requested directly.
        MenuBGController::OnEnableBG.Raise(m_requiredBgType);
        return ChangeState(Page::training);
    }
    GameManager::instance->currentSelectedCharId = m_charId;
    UiSuperstarUnLockScreen::Introduce(m_charId, eScreens::FTUERaceResultScreen, false);
}

// ---- The claim.

// If the race's own report has failed, it is sent again first, for its reward.
void FTUERewardHandler::SetStatus(int stage) {
    m_isReporting = true;
    FTUEManager& tutorial = *FTUEManager::Instance;
    // Checked in each call. With stage 3 to report and a stored stage of 1, stage 2 is sent first;
    // its reply applies the race's reward and calls SetStatus(3), which checks again.
    const bool isRaceOpen = tutorial.m_currentSavePoint == SavePoint::FTUE_LOGIN_COMPLETE &&
                            BackendDataManager::instance->playerProfileData.data.ftue_stage < RaceStage;
    // The stage and the flag are captured by value, because the reply comes after this method has
    // returned.
    const auto goOn = [=, this](const FTUERewardData& reply) {
        if (!isRaceOpen) return OnSuccess(reply);
        if (reply.data.reward) GameManager::instance->Apply(*reply.data.reward);
        SetStatus(stage);
    };
    // Frees the button and keeps the page, so the player can send the report again by pressing
    // continue.
    const auto stay = [this](int code) {
        m_isReporting = false;
        FTUEManager::TellFailure(code);
    };
    tutorial.SetFTUEStatus(IfAlive(this, goOn), IfAlive(this, stay), isRaceOpen ? RaceStage : stage);
}

void FTUERewardHandler::OnSuccess(const FTUERewardData& reply) {
    FTUEManager& tutorial = *FTUEManager::Instance;
    // Read before the reply is applied, so the branch below rests on the save point with which the
    // report was made.
    const bool isAfterFirstRace = IsAfterFirstRace();
    ++tutorial.m_currentStage;
    if (reply.data.reward) GameManager::instance->Apply(*reply.data.reward);
    // This path ends with the save point and does not open the main menu below.
    if (isAfterFirstRace) return tutorial.SetCurrentSavePoint(SavePoint::FTUE_INGAME_END);
    if (m_currentPage == Page::phiskit) {
        // The tutorial is marked as finished before the main menu is requested, so that the menu
        // does not open with it still enabled.
        tutorial.m_isFTUEEnable = false;
        RaceManager::Instance().SetLeagueTrails(false);
        tutorial.m_currentSavePoint = SavePoint::FTUE_FINISH;
    }
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::HomeScreen);
}
