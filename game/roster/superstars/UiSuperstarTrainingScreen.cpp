/*
 * Lets the player spend training cards on the selected superstar, and shows beforehand what the
 * picked cards would bring. OnEnable leads to Init, which lists the wallet's cards, shows the
 * empty pick and asks the server for the stats per level. Each click on a card changes
 * mSelectedIndex, and ShowPick then recomputes experience, cost, bars and figures from it.
 * onClickUpgrade sends the picked cards; its reply changes the superstar first and then reaches
 * OnTrained, which either opens the level-up screen or refreshes this one. While m_isWaiting is
 * set, the train button stays disabled and wallet updates are ignored.
 */
#include "UiSuperstarTrainingScreen.h"

#include "ApplyUpgrade.h"
#include "FindRequest.h"
#include "SuperstarTrainCard.h"
#include "TraningPrimaryAttributeItem.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Layouts.h"
#include "engine/interface/Tween.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/partners/games/GPGSAchievementsManager.h"
#include "game/progression/ChallengeId.h"
#include "game/progression/CharacterManager.h"
#include "game/roster/SuperstarPlate.h"
#include "game/roster/stage/CenterBikeHandler.h"
#include "game/roster/stage/MainMenu3dController.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"
#include "game/shell/widgets/CountUp.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(UiSuperstarTrainingScreen)

namespace {

const TrainingManager& Training() { return CharacterManager::Instance().m_trainingManager; }

std::string SayLevel(int level) {
    return LocalizationUtility::InsertValueInString(LocalizationUtility::GetTermValue("TRAINING_LEVEL"),
                                                    std::to_string(level));
}

// Left of the cards, however wide the window is.
UICamera_Anim_Variables BesideTheCards() {
    // The offset grows with the aspect ratio: at 16:9 it is 0.65 * 1.78 + 0.38, about 1.54, and at
    // 4:3 about 1.25.
    return {.positionOffset = {0.65f * Canvas::Width() / Canvas::Height() + 0.38f, 0, -0.6f}, .moveInstantly = false};
}

// Starts from the fill now on display, so a pick made during a slide continues from there. The
// earlier tween is cancelled first, or both would write m_fill.
void SlideTo(Shape& bar, float fill) {
    Tween::Cancel(bar.GetObject());
    Tween::Number(bar.GetObject(), bar.m_fill, fill, 0.25, [&bar](float now) { bar.m_fill = now; },
                  {.ease = Ease::OutQuad});
}

} // namespace

void UiSuperstarTrainingScreen::OnEnable() {
    // The flag outlives a visit, so a wait begun during an earlier one is dropped here; otherwise
    // ShowPick would keep the train button disabled.
    m_isWaiting = false;
    if (const auto& stage = MainMenu3dController::Instance) stage->AnimateCamera(BesideTheCards());
    CenterBikeHandler::instance()->EnablePlayerBike(true, CharacterUIStates::Idle);
    VirtualCurrencyData::OnCurrencyUpdated.Hear(this, &UiSuperstarTrainingScreen::OnWalletUpdated);
    Init();
}

// There may be new cards. A training's own reply updates the screen later.
void UiSuperstarTrainingScreen::OnWalletUpdated() {
    // ListCards clears the pick and dereferences mySuperStar, so it must not run during a training
    // or when Init found no superstar.
    if (m_isWaiting || !mySuperStar) return;
    ListCards();
    ShowPick();
}

void UiSuperstarTrainingScreen::OnDisable() {
    if (const auto& stage = MainMenu3dController::Instance) stage->MoveCameraToDefaultPosition(false);
}

void UiSuperstarTrainingScreen::Init() {
    AnalyticsHandlerHelper::Upgrade_Screen_Details("SuperstarTrainingScreen");
    mySuperStar = CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId);
    if (!mySuperStar) return;
    m_plate->Show(*mySuperStar);
    ListCards();
    ShowPick();
    FetchAttributes();
}

// Rebuilds m_cards from the wallet and then chooses what stands in the list's place. One of three
// things is active: the cap message when no further level is allowed, the note that there are no
// cards, or the list itself.
void UiSuperstarTrainingScreen::ListCards() {
    // The picks are indices in m_cards and lose their meaning once it is refilled, so both are
    // cleared together.
    mSelectedIndex.clear();
    m_cards.clear();
    const auto* group = CharacterManager::Instance().GetSuperStarGroup(mySuperStar->m_characterShortName);
    const auto& wallet = BackendDataManager::instance->playerProfileData.data.wallet;
    // A stack becomes as many entries as it has units, so that each card can be picked singly: 3
    // of one kind and 2 of another give five entries. A negative count is raised to 0, since the
    // cast to size_t would make it enormous.
    for (const GameItem& held : wallet.GetMultipleCurrencies(group->m_allowedTrainingCards)) // as in the inventory
        if (const TrainingCards* card = Training().GetTrainingCardForType(held.id))
            m_cards.insert(m_cards.end(), static_cast<std::size_t>(std::max(0, held.units)), card);
    const bool isCapped = !Training().GetNextValidTrainingLevel(*mySuperStar);
    m_cap->SetActive(isCapped);
    mScroll->GetObject().SetActive(!isCapped && !m_cards.empty());
    noCard->SetActive(!isCapped && m_cards.empty());
    train_LevelUp_Btn->GetObject().SetActive(!isCapped);
    if (isCapped) ShowCap();
    // Whole cards only: a content width of 800 with cards of 150 gives 5. The minimum of 1 also
    // keeps the division below from dividing by zero.
    mCardsPerRow = std::max(1, static_cast<int>(mScroll->m_content->GetSize().x / mCardWidth));
    mScroll->m_fill = [this](Object& row, int index) { FillItem(row, index); };
    // Rounds up so that a partly filled last row counts: 11 cards at 5 a row give (11 + 4) / 5 = 3
    // rows.
    mScroll->SetRowCount((static_cast<int>(m_cards.size()) + mCardsPerRow - 1) / mCardsPerRow);
    // The number of rows can stay the same although the cards or the picks have changed, so the
    // visible rows are refreshed too.
    mScroll->RefreshVisible();
}

// The quality decides the message: at level 3 of 5 a better quality would allow more training,
// while at 5 of 5 nothing is left to raise.
void UiSuperstarTrainingScreen::ShowCap() {
    const bool isBest = mySuperStar->m_quality_level >= mySuperStar->m_max_quality;
    capFullMsg->SetTerm(isBest ? "MAX OUT" : "CAP FULL");
    upgradeQualityMag->SetTerm(isBest ? "key_reached_max_training_msg" : "key_Upgrade_To_Quality_msg");
}

// Fills one row of the list, first copying its first cell until the row is wide enough. Cells are
// reused, so each one is set active or inactive again on every call.
void UiSuperstarTrainingScreen::FillItem(Object& row, int index) {
    while (static_cast<int>(row.GetChildCount()) < mCardsPerRow) GetWorld().Copy(row.GetChild(0), &row);
    for (int i = 0; i < static_cast<int>(row.GetChildCount()); ++i) {
        Object& cell = row.GetChild(static_cast<std::size_t>(i));
        // Position in m_cards, counted row by row: with 5 cards a row, cell 3 of row 2 is place 13
        // and gets the name "Card14". The card's callback hands the same place back to
        // onClickTraingCard.
        const int place = index * mCardsPerRow + i;
        // A row may hold more cells than are needed now. Without the first test, a sixth cell in
        // row 0 would repeat the first card of row 1.
        const bool isUsed = i < mCardsPerRow && place < static_cast<int>(m_cards.size());
        cell.SetActive(isUsed);
        cell.m_name = "Card" + std::to_string(place + 1);
        if (isUsed)
            cell.Get<SuperstarTrainCard>()->setValue(
                m_cards[static_cast<std::size_t>(place)]->m_training_card, place,
                std::ranges::count(mSelectedIndex, place) > 0,
                [this](int card, bool isSelected) { onClickTraingCard(card, isSelected); });
    }
}

void UiSuperstarTrainingScreen::onClickTraingCard(int index, bool isSelected) {
    if (isSelected) mSelectedIndex.push_back(index);
    else std::erase(mSelectedIndex, index);
    ShowPick();
    PlayCountTick(m_pickedBar->m_fill);
}

// Recomputes everything that depends on the pick, from the sums over the picked cards: cards of 50
// and 100 experience costing 200 and 300 coins give 150 and 500. It also serves an empty pick,
// which gives 0 for both.
void UiSuperstarTrainingScreen::ShowPick() {
    int experience = 0;
    mRequirdCost = 0;
    for (const int index : mSelectedIndex) {
        experience += m_cards[static_cast<std::size_t>(index)]->m_card_xp;
        mRequirdCost += m_cards[static_cast<std::size_t>(index)]->m_coin_cost;
    }
    std::string code;
    const TrainingLevelConfig* end = nullptr;
    const TrainingLevelConfig* reached = Training().GetTrainingConfigForXp(*mySuperStar, experience, code, end);
    ShowExperience(experience, reached);
    ShowFigures(reached);
    const bool isPicked = !mSelectedIndex.empty();
    m_coin->SetActive(isPicked);
    if (isPicked) superStaUpgradeCost_text->SetText(Number(mRequirdCost, "#,##0"));
    else superStaUpgradeCost_text->SetTerm("Select card");
    const bool hasCoins = BackendDataManager::GetCurrency("COIN") >= mRequirdCost;
    superStaUpgradeCost_text->m_colour = hasCoins ? defaultCoinTextColor : lowCoinTextColor;
    m_maxLevelLabel->SetActive(code == "quality");
    // A lack of coins only changes the text's colour; the button stays usable, because
    // onClickUpgrade then answers with the popup about insufficient coins.
    train_LevelUp_Btn->SetInteractable(isPicked && !m_isWaiting);
}

// Towards the next level, or the one that the picked cards reach.
void UiSuperstarTrainingScreen::ShowExperience(int picked, const TrainingLevelConfig* reached) {
    const TrainingLevelConfig* goal = reached ? reached : Training().GetNextValidTrainingLevel(*mySuperStar);
    xpObject->SetActive(goal != nullptr);
    superStaCurrentLevel_text->SetText(SayLevel(mySuperStar->m_training_level));
    if (!goal) return;
    // With 120 experience, 150 picked and a goal of 400, the text reads "270/400"; one bar stands
    // for the 120 and the other slides to the 270.
    const int total = mySuperStar->m_xp + picked;
    superStaNextLevel_text->SetText(SayLevel(goal->m_level));
    superStar_xp_text->SetText(std::to_string(total) + "/" + std::to_string(goal->m_xp));
    trainingLevelProgressBar->m_fill = goal->GetProgress(mySuperStar->m_xp);
    SlideTo(*m_pickedBar, goal->GetProgress(total));
}

// Compares today's stats with those at the goal's level. The four stats come from the fetched rows
// and have no second value until the reply is there; power is computed from the superstar itself
// and needs no reply.
void UiSuperstarTrainingScreen::ShowFigures(const TrainingLevelConfig* reached) {
    const TrainingLevelConfig* goal = reached ? reached : Training().GetNextValidTrainingLevel(*mySuperStar);
    // Without a goal the search uses -1 as a level that should match no row, so the items get no
    // future value.
    const auto row =
        std::ranges::find(m_attribFetchedData, goal ? goal->m_level : -1, &ApiResponse::CharacterAttributesData::level);
    const SuperStarStats* next = row == m_attribFetchedData.end() ? nullptr : &row->stats;
    const auto show = [next](TraningPrimaryAttributeItem& item, int now, int SuperStarStats::* then) {
        item.setValue(now, next ? std::optional(next->*then) : std::nullopt);
    };
    const MySuperStarStats& now = mySuperStar->m_myStats;
    show(*m_health, now.m_health, &SuperStarStats::health);
    show(*m_damage, now.m_damage, &SuperStarStats::damage);
    show(*m_armour, now.m_armor, &SuperStarStats::armor);
    show(*m_penetration, now.m_armor_penetration, &SuperStarStats::armor_penetration);
    m_power->setValue(mySuperStar->GetCurrentPower(),
                      goal ? std::optional(mySuperStar->GetPowerAt(goal->m_level)) : std::nullopt);
}

void UiSuperstarTrainingScreen::FetchAttributes() {
    // The old rows may belong to another superstar or to stats from before a training, so they go
    // before the request is sent.
    m_attribFetchedData.clear();
    const auto take = [this, star = mySuperStar](const std::vector<ApiResponse::CharacterAttributesData>& rows) {
        if (star != mySuperStar) return; // another superstar is shown by now
        m_attribFetchedData = rows;
        ShowPick();
    };
    OzyXManager::instance->GetSuperStarAttributes(IfAlive(this, take), {}, mySuperStar->m_characterId);
}

void UiSuperstarTrainingScreen::onClickUpgrade() {
    AnalyticsHandlerHelper::Button_Clicked(LocalizationUtility::GetTermValue(LocalizeKey::KEY_UPGRADE));
    if (BackendDataManager::GetCurrency("COIN") < mRequirdCost)
        return GameManager::instance->ShowInsufficientCoin(mRequirdCost);
    // The request wants units per kind, not single cards: picks A, B, A become 2 of A and 1 of B.
    std::vector<GameItem> cards; // by kind
    int experience = 0;
    for (const int index : mSelectedIndex) {
        experience += m_cards[static_cast<std::size_t>(index)]->m_card_xp;
        const std::string& id = m_cards[static_cast<std::size_t>(index)]->m_training_card;
        const auto kind = std::ranges::find(cards, id, &GameItem::id);
        if (kind == cards.end()) cards.push_back({id, 1});
        else ++kind->units;
    }
    std::string code;
    const TrainingLevelConfig* end = nullptr;
    const TrainingLevelConfig* reached = Training().GetTrainingConfigForXp(*mySuperStar, experience, code, end);
    AnalyticsCommonData spent;
    spent.SetCoins(mRequirdCost);
    spent.SetGenericItems(cards);
    // Set before the request goes out, so that neither a second click nor a wallet update can
    // disturb the pick in the meantime.
    m_isWaiting = true;
    train_LevelUp_Btn->SetInteractable(false);
    // The cards are spent even if the screen has been left meanwhile.
    const auto done = [star = mySuperStar, cards, experience, reached, spent, before = mySuperStar->m_training_level,
                       show = IfAlive(this, [this, star = mySuperStar](int level) { OnTrained(*star, level); })](
                          const ApiResponse::DataUpdatedResponse& changed) mutable {
        // Must come before show(before), as OnTrained compares the superstar's new level with the
        // one captured when the request was made.
        ApplyUpgrade(*star, changed);
        const auto& earlier = CharacterManager::Instance().LastTrainingLevelComponet;
        AnalyticsHandlerHelper::Training_Kit_Upgrade(*star, earlier, reached, experience, &spent);
        AnalyticsHandlerHelper::Training_Kit_Upgrade_Details(*star, earlier, cards, &spent);
        AnalyticsHandlerHelper::Spent_Inventory_Item("Training Kit Upgrade", &spent);
        OnMenuDeed.Raise(CHALLENGE_ID::LEVEL_UP_ANY_SUPERSTAR);
        OnMenuDeed.Raise(CHALLENGE_ID::TRAIN_ANY_SUPERSTAR_X_TIMES);
        GPGSAchievementsManager::UpdateAchievements(ACHIEVEMENT_ID::LEVEL_UP_ANY_SUPERSTAR, 2);
        show(before);
    };
    const auto refused = [this](int code) {
        // Cleared before ShowPick, which would otherwise leave the button disabled. The pick
        // survives a refusal, except when currency is lacking, as ListCards then starts anew.
        m_isWaiting = false;
        if (code == OzyX::ResopnseCode::ERR_INSUFFICIENT_CURRENCY) ListCards(); // another game has spent some
        ShowPick();
    };
    OzyXManager::instance->TrainACharacter(done, IfAlive(this, refused), mySuperStar->m_characterId, cards);
}

void UiSuperstarTrainingScreen::OnTrained(const MySuperStar& trained, int levelBefore) {
    if (&trained != mySuperStar.get()) return; // another superstar is shown by now
    // Has to precede OnWalletUpdated, which returns at once while the flag is set.
    m_isWaiting = false;
    if (!GetObject().IsActive()) return;
    // A training from level 4 that ends at 5 leaves for the level-up screen; one that only adds
    // experience stays here with fresh cards and figures.
    if (mySuperStar->m_training_level != levelBefore)
        return SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::SuperstarTrainingLevelUpScreen);
    OnWalletUpdated();
    FetchAttributes();
    if (const auto& stage = MainMenu3dController::Instance) stage->Gleam();
}

void UiSuperstarTrainingScreen::onClickFindButton() {
    AnalyticsHandlerHelper::Button_Clicked("Find");
    ShowFindPopup({.item = "COMMON_1_TRAINING", .storeTab = eStoreTabs::Tab_Resources});
}

// Reports tell it from the same popup's button on the superstar's page.
void UiSuperstarTrainingScreen::OnClick_SuperStarInfo() {
    ButtonClicked("Superstar Info");
    PopupManager::Instance->ShowToClose(ePopupName::SuperstarInfoPopup, true);
}
