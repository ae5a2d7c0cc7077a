/*
 * Shows the selected superstar with its stats, abilities, training and quality, and leads on to
 * upgrades, repair and races. OnEnable works out where the player came from and calls Init, which
 * finds the superstar and fills the page; the arrows change the shared selection and call Init
 * again. Owned superstars are shown as they are, others as a fully upgraded copy whose stats
 * arrive later from the server. A change of currency redraws through ShowWays. The first custom
 * data asks for the repair popup, and the second marks a retry.
 */
#include "UiSuperstarScreen.h"

#include "FindRequest.h"
#include "QualityPanel.h"
#include "UIAbility.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/OzyXManager.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/progression/BadgeSystem.h"
#include "game/progression/CharacterManager.h"
#include "game/records/VirtualCurrencyData.h"
#include "game/roster/SuperstarCondition.h"
#include "game/roster/bikes/BikeRepairPopup.h"
#include "game/roster/stage/CenterBikeHandler.h"
#include "game/roster/stage/MainMenu3dController.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"
#include "game/shell/screens/ScreenController.h"

#include <utility>

using namespace engine;

REGISTER_COMPONENT(UiSuperstarScreen)

namespace {

constexpr int LeastForRetry = 25; // percent of the bike's health

// Between the panels, above the name.
constexpr UICamera_Anim_Variables BetweenThePanels{.positionOffset = {0, -0.12f, -1.1f}, .moveInstantly = false};

const TrainingManager& Training() { return CharacterManager::Instance().m_trainingManager; }

std::shared_ptr<MySuperStar> FindSelected() {
    return CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId);
}

// A copy of the superstar with all upgrades.
std::shared_ptr<MySuperStar> MakeBest(const MySuperStar& star) {
    const TrainingLevelConfig* last = Training().GetMaxTrainingLevel(star);
    SuperStarDetails best;
    best.units = 1;
    // Level 1 is used where no limit is found, here and for the abilities.
    best.training_level = last ? last->m_level : 1;
    best.quality_level = star.m_max_quality;
    best.stamina = star.m_maxStamina;
    best.upgrade_health = 100;
    // Creates the list, which is optional and must exist before entries are added.
    best.abilities.emplace();
    for (const std::string& id : star.m_abilityNames) {
        const auto* level = CharacterManager::Instance().m_gameAbility.GetHighestOpenLevel(id, star.m_max_quality);
        best.abilities->push_back({id, level ? level->m_level : 1});
    }
    return std::make_shared<MySuperStar>(star, best);
}

} // namespace

std::shared_ptr<MySuperStar> UiSuperstarScreen::FindShown() {
    const auto star = FindSelected();
    // Null passes through. An owned superstar comes back as it was found, while any other gives a
    // new copy on each call.
    return !star || star->m_isOwned ? star : MakeBest(*star);
}

void UiSuperstarScreen::OnEnable() {
    const bool isBack = previousScreen == eScreens::SuperstarPhysiqueLevelUpScreen ||
                        previousScreen == eScreens::SuperstarAbilityLevelUpScreen;
    // Coming back from an upgrade keeps the flag, so the match button survives the detour through
    // those screens.
    if (!isBack) m_isRacingNext = previousScreen == eScreens::SuperstarSelectScreen;
    // Whoever comes from there has left the race. On the way back from training the previous screen stays the same.
    if (previousScreen == eScreens::HomeScreen || previousScreen == eScreens::SuperstarRoasterScreen)
        m_customData_2.reset();
    if (const auto& stage = MainMenu3dController::Instance) stage->AnimateCamera(BetweenThePanels);
    VirtualCurrencyData::OnCurrencyUpdated.Hear(this, &UiSuperstarScreen::ShowWays);
    Init();
    if (!mySuperStar) return;
    CenterBikeHandler::instance()->SetCurrentPlayer(mySuperStar->m_characterId);
    CenterBikeHandler::instance()->EnablePlayerBike(true, CharacterUIStates::Idle);
    const bool isAsked = m_customData_1.has_value();
    // Read above and then cleared, so that one request opens the popup once.
    m_customData_1.reset();
    if (mySuperStar->m_isOwned && (isAsked || BikeRepairPopup::IsTooWorn(*mySuperStar)))
        StartRoutine(ShowBikeRepairPopup(1));
}

void UiSuperstarScreen::OnDisable() {
    if (const auto& stage = MainMenu3dController::Instance) stage->MoveCameraToDefaultPosition(false);
}

void UiSuperstarScreen::Init() {
    AnalyticsHandlerHelper::Upgrade_Screen_Details("SuperstarScreen");
    mySuperStar = FindSelected();
    if (!mySuperStar) return;
    const bool isOwned = mySuperStar->m_isOwned;
    // Must come before the parts below, because it swaps mySuperStar for the upgraded copy.
    if (!isOwned) ShowBest(*mySuperStar);
    m_condition->Show(mySuperStar);
    m_quality->Show(mySuperStar);
    ShowWays();
    for (const auto& fitness : {m_starPower, m_bike}) fitness->SetActive(isOwned);
    m_training->SetActive(isOwned);
    m_locked->SetActive(!isOwned);

    // Custom data that is absent or not a bool leaves the retry button hidden.
    const auto* isRetry = std::any_cast<bool>(&m_customData_2);
    const auto& race = GamePlayDataManager::Instance().m_currentRaceType;
    m_retryButton->SetActive(isRetry && *isRetry);
    m_startMatchButton->SetActive(m_isRacingNext && isOwned);
    m_raceEnergyCost->SetText(race ? std::to_string(race->m_normal_stamina_cost) : "");
    // An owned superstar needs a second one to step to; for any other, a single owned one is
    // enough.
    m_arrows->SetActive(CharacterManager::Instance().OwnedSuperStars().size() > (isOwned ? 1 : 0));
    BadgeSystem::Instance().m_characterBadgeSystem.RemoveBadge(mySuperStar->m_characterId);

    // Emptied before use, so that a later Init does not open the popup again.
    const std::string ability = std::exchange(m_abilityToOpen, {});
    if (!ability.empty()) OpenAbilityPopup(ability);
}

// Superstars that the player does not own are shown with all upgrades.
void UiSuperstarScreen::ShowBest(const MySuperStar& star) {
    mySuperStar = MakeBest(star);
    const auto write = [this, shown = mySuperStar](const SuperStarStats& stats) {
        shown->m_myStats = MySuperStarStats(&stats);
        // The reply may come after a step to another superstar; it then goes into its own copy and
        // is not drawn.
        if (shown == mySuperStar) ShowStats();
    };
    // The levels sent are those of the upgraded copy, not of the superstar passed in.
    OzyXManager::instance->GetSuperStarAttributes(IfAlive(this, write), {}, star.m_characterId,
                                                  std::to_string(mySuperStar->m_quality_level),
                                                  std::to_string(mySuperStar->m_training_level));
}

void UiSuperstarScreen::ShowStats() {
    const MySuperStarStats& stats = mySuperStar->m_myStats;
    // With a health of 1 or less, the figures of such a copy count as missing and dashes appear.
    const bool isKnown = mySuperStar->m_isOwned || stats.m_health > 1; // those of others come from the server
    const std::pair<Label*, int> figures[] = {{healthText, stats.m_health},
                                              {damageText, stats.m_damage},
                                              {armerText, stats.m_armor},
                                              {armerPenetration_text, stats.m_armor_penetration}};
    for (const auto& [label, figure] : figures) label->SetText(isKnown ? std::to_string(figure) : "--");
}

// The wallet decides which upgrades are possible. One that is paid on this page changes the figures, too.
void UiSuperstarScreen::ShowWays() {
    if (!mySuperStar) return;
    ShowStats();
    ShowAbilities(*abilityParent, mySuperStar);
    // The training part is hidden for others, so there is nothing to fill.
    if (mySuperStar->m_isOwned) ShowTraining();
}

void UiSuperstarScreen::ShowTraining() {
    const TrainingLevelConfig* last = Training().GetMaxTrainingLevel(*mySuperStar);
    const TrainingLevelConfig* next = Training().GetNextValidTrainingLevel(*mySuperStar);
    const int level = mySuperStar->m_training_level;
    superstarTrainingLevel_text->SetText(std::to_string(level));
    m_nextLevel->SetText(last ? "/" + std::to_string(last->m_level) : "");
    // Without a next level the bar is full.
    m_trainingBar->m_fill = next ? next->GetProgress(mySuperStar->m_xp) : 1;
    // The button goes away at the last level, at 30 of 30 for instance.
    m_trainButton->SetActive(last && level < last->m_level);
    m_trainingUpgradeIndicator->SetActive(next && mySuperStar->IsTrainingUpgradePossible());
}

void UiSuperstarScreen::OpenAbilityPopup(const std::string& ability) {
    // While the page is inactive the id is only noted, and the Init of the next OnEnable opens the
    // popup.
    if (!GetObject().IsActive()) {
        m_abilityToOpen = ability;
        return;
    }
    for (std::size_t i = 0; i < abilityParent->GetChildCount(); ++i) {
        auto* widget = abilityParent->GetChild(i).Get<UIAbility>();
        // Hidden widgets may still carry the id of an earlier superstar's ability.
        if (widget->GetObject().IsActive() && widget->GetAbilityId() == ability) return widget->ShowAbilityInfo();
    }
}

void UiSuperstarScreen::LeftArrowPressed() {
    AnalyticsHandlerHelper::Button_Clicked("Find Previous Character Id");
    Step(-1);
}

void UiSuperstarScreen::RightArrowPressed() {
    AnalyticsHandlerHelper::Button_Clicked("Find next character id");
    Step(1);
}

// Through the player's superstars, in a circle; from any other one to the first or last.
void UiSuperstarScreen::Step(int by) {
    const auto& owned = CharacterManager::Instance().OwnedSuperStars();
    if (owned.empty()) return;
    const int count = static_cast<int>(owned.size());
    // Compared by id, since the page may hold a copy.
    const auto found = std::ranges::find(owned, mySuperStar->m_characterId, &MySuperStar::m_characterId);
    // For a superstar that is not owned, a step to the right starts before the first: with five
    // owned, (-1 + 1 + 5) % 5 is 0. A step to the left starts at the first and gives (0 - 1 + 5) %
    // 5, the last at 4. Adding count keeps the sum from going negative.
    const int place = found == owned.end() ? (by > 0 ? -1 : 0) : static_cast<int>(found - owned.begin());
    std::string& selected = GameManager::instance->currentSelectedCharId;
    selected = owned[static_cast<std::size_t>((place + by + count) % count)]->m_characterId;
    CenterBikeHandler::instance()->SetCurrentPlayer(selected);
    CenterBikeHandler::instance()->EnablePlayerBike(true, CharacterUIStates::Idle);
    Init();
}

void UiSuperstarScreen::onClickTrainButton() {
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::SuperstarTrainingScreen);
}

void UiSuperstarScreen::FindCardsButtonClicked() {
    AnalyticsHandlerHelper::Button_Clicked(
        LocalizationUtility::GetTermValue(LocalizeKey::SUPERSTAR_FINDCARDS_BUTTON_TEXT));
    AnalyticsHandlerHelper::Superstar_Roaster(false, false, false, true, mySuperStar.get());
    ShowFindPopup({.item = mySuperStar->m_characterId, .storeTab = eStoreTabs::Tab_SuperStar});
}

void UiSuperstarScreen::onClickRetryButton() {
    // At 25 percent the repair popup opens, at 26 the race view does.
    if (mySuperStar->m_upgradeHealth <= LeastForRetry) {
        StartRoutine(ShowBikeRepairPopup(0.1));
        return;
    }
    // The retry is used up here, or the button could come back on a later visit.
    m_customData_2.reset();
    SceneController::Instance->ShowScreen(eScreens::CampaignRaceViewScreen);
}

void UiSuperstarScreen::PlayButtonClicked() { ScreenController::Instance->ShowScreen(eScreens::SuperstarSelectScreen); }

Routine UiSuperstarScreen::ShowBikeRepairPopup(double delay) {
    co_await Seconds(delay);
    // Things may have changed during the delay: the page can have been left or another popup
    // opened.
    if (GetObject().IsActive() && !PopupManager::Instance->IsPopup()) BikeRepairPopup::Show(mySuperStar, "Direct");
}

bool UiSuperstarScreen::OnBackKey() {
    // Leaving with the back key gives up the retry.
    m_customData_2.reset();
    return false;
}
