// All upgrades of a superstar, with the real service.
#include "game/backend/BackendDataManager.h"
#include "game/backend/OzyXManager.h"
#include "game/economy/FindPopup.h"
#include "game/economy/RewardPopup.h"
#include "game/progression/ChallengeId.h"
#include "game/records/DataUpdatedResponse.h"
#include "game/reports/senders/AnalyticsHandler.h"
#include "game/roster/SuperstarCondition.h"
#include "game/roster/SuperstarPlate.h"
#include "game/roster/superstars/AbilityInfoPopup.h"
#include "game/roster/superstars/ApplyUpgrade.h"
#include "game/roster/superstars/FindRequest.h"
#include "game/roster/superstars/SuperstarInfoPopup.h"
#include "game/roster/superstars/UiSuperstarScreen.h"
#include "game/roster/superstars/UiSuperstarUnLockScreen.h"
#include "game/shell/GameManager.h"
#include "game/shell/popups/PopupManager.h"
#include "tests/shell/GameTest.h"

#include <set>

using namespace engine;

namespace {

class Upgrade : public GameTest, Living {
protected:
    Upgrade() {
        GoHome();
        Select("KORINNA_STAR_1");
        OnMenuDeed.Add(this, [this](CHALLENGE_ID deed) { m_deeds.insert(deed); });
        OzyX::AnalyticsHandler::OnEventSent.Add(this, [this](const auto& event) {
            if (event[0] == "Ability_Upgrade") m_reportedMetals = event[18];
        });
    }

    void Select(const std::string& id) {
        GameManager::instance->currentSelectedCharId = id;
        m_star = CharacterManager::Instance().GetMySuperStar(id);
        EXPECT_TRUE(Visit(eScreens::SuperstarScreen));
    }
    static int Has(const std::string& item) { return BackendDataManager::GetCurrency(item); }

    void PickCards(int count) {
        Run(0.1); // rows are made when they show
        for (int i = 1; i <= count; ++i) ASSERT_TRUE(Input::Get().Press("Card" + std::to_string(i)));
        EXPECT_FALSE(Input::Get().Press("Card" + std::to_string(Has("COMMON_1_TRAINING") + 1)));
    }
    void Train(int cards) {
        Press("Training/Train");
        ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::SuperstarTrainingScreen); }));
        PickCards(cards);
        Input::Get().Press("Foot/Train"); // returns before the answer
    }
    // Continues after the celebration and its panel.
    void Continue(eScreens result) {
        ASSERT_TRUE(RunUntil([&] { return IsShown(result); }, 10));
        ASSERT_TRUE(RunUntil([] { return Input::Get().Press("Continue"); }, 10));
    }

    std::shared_ptr<MySuperStar> m_star;
    std::set<CHALLENGE_ID> m_deeds; // that challenges count
    std::string m_reportedMetals;   // of the last ability
};

} // namespace

TEST_F(Upgrade, ANewPlayerTrainsAndEnhancesTheFirstSuperstar) {
    const int power = m_star->GetCurrentPower();
    Train(6);
    Continue(eScreens::SuperstarTrainingLevelUpScreen);
    EXPECT_EQ(m_star->m_training_level, 3);
    EXPECT_GT(m_star->GetCurrentPower(), power);
    EXPECT_EQ(Has("COMMON_1_TRAINING"), 4);
    EXPECT_EQ(m_deeds, (std::set{CHALLENGE_ID::LEVEL_UP_ANY_SUPERSTAR, CHALLENGE_ID::TRAIN_ANY_SUPERSTAR_X_TIMES}));

    ASSERT_TRUE(Visit(eScreens::SuperstarScreen));
    const int coins = Has("COIN");
    Press("Enhance");
    Press("Enhance"); // pays once
    Continue(eScreens::SuperstarPhysiqueLevelUpScreen);
    EXPECT_EQ(m_star->m_quality_level, 2);
    EXPECT_EQ(Has("COIN"), coins - 300);
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::SuperstarScreen); }));
}

TEST_F(Upgrade, BeforeARaceTheWayBackLeadsToItsRiders) {
    ASSERT_TRUE(Visit(eScreens::SuperstarSelectScreen));
    Press("Upgrade");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::SuperstarScreen); }));
    Train(6);
    Continue(eScreens::SuperstarTrainingLevelUpScreen);
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::SuperstarTrainingScreen); }));
    Input::Get().m_onBack.Raise();
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::SuperstarScreen); }));
    Press("Ways/Race");
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::SuperstarSelectScreen); }));
}

TEST_F(Upgrade, TheWayBackToALostRaceLastsThroughTrainingAndEndsAtHome) {
    const auto see = [this](eScreens screen) { return RunUntil([=, this] { return IsShown(screen); }); };
    ASSERT_TRUE(Visit(eScreens::InventoryScreen)); // in place of the race's result
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::SuperstarScreen);
    auto& screen = dynamic_cast<UiSuperstarScreen&>(*ScreenController::Instance->GetScreen(eScreens::SuperstarScreen));
    screen.SetCustonData_2(true);
    ASSERT_TRUE(see(eScreens::SuperstarScreen));
    Press("Training/Train");
    ASSERT_TRUE(see(eScreens::SuperstarTrainingScreen));
    Input::Get().m_onBack.Raise();
    ASSERT_TRUE(see(eScreens::SuperstarScreen));
    EXPECT_TRUE(screen.m_retryButton->IsActive());
    ASSERT_TRUE(Visit(eScreens::HomeScreen));
    ASSERT_TRUE(Visit(eScreens::SuperstarScreen));
    EXPECT_FALSE(screen.m_retryButton->IsActive());
}

TEST_F(Upgrade, AFewCardsCountTowardsTheNextLevel) {
    Train(1);
    EXPECT_TRUE(RunUntil([this] { return m_star->m_xp == 50; }, 5));
    Run(0.2);
    EXPECT_TRUE(IsShown(eScreens::SuperstarTrainingScreen));
    EXPECT_EQ(m_star->m_training_level, 1);
    PickCards(9); // the spent one is gone
}

TEST_F(Upgrade, MetalsAndCoinsRaiseAnAbilityAsFarAsTheQualityAllows) {
    const int metals = Has("COMMON_UPGRADE_METAL");
    dynamic_cast<UiSuperstarScreen&>(*ScreenController::Instance->GetCurrentScreen())
        .OpenAbilityPopup("ROLLING_THUNDER");
    Press("Upgrade");
    Continue(eScreens::SuperstarAbilityLevelUpScreen);
    EXPECT_EQ(m_reportedMetals, "COMMON_UPGRADE_METAL_4_4|STRIKER_UPGRADE_METAL_0_0|KORINNA_UPGRADE_METAL_0_0");
    EXPECT_EQ(m_star->m_abilities.front().m_level, 2);
    ChangeAccount([this](const service::Account& account) {
        EXPECT_EQ(account.GetSuperstar(m_star->m_characterId).power_rating, m_star->GetCurrentPower())
            << "races that ask for power would refuse whom the game offers";
    });
    EXPECT_EQ(Has("COMMON_UPGRADE_METAL"), metals - 4);
    EXPECT_EQ(m_deeds, std::set{CHALLENGE_ID::UPGRADE_AN_ABILITY_OF_ANY_SUPERSTAR});
    ASSERT_TRUE(RunUntil([] { return PopupManager::Instance->IsPopup(); })); // back at the ability
    EXPECT_FALSE(Input::Get().Press("Upgrade"));                             // the quality comes first
    PopupManager::Instance->HideAll();
}

TEST_F(Upgrade, CoinsThatAnotherGameHasSpentAreGoneHereOnceTheyAreMissed) {
    ChangeAccount([](service::Account& account) { account.Pay({{"COIN", account.GetUnits("COIN") - 5}}); });
    dynamic_cast<UiSuperstarScreen&>(*ScreenController::Instance->GetCurrentScreen())
        .OpenAbilityPopup("ROLLING_THUNDER");
    const int metals = Has("COMMON_UPGRADE_METAL");
    Press("Upgrade");
    EXPECT_TRUE(RunUntil([] { return Has("COIN") == 5; }, 10));
    EXPECT_EQ(Has("COMMON_UPGRADE_METAL"), metals) << "a refusal takes nothing";
    PopupManager::Instance->HideAll();
}

TEST_F(Upgrade, MetalsAndCardsThatAnotherGameHasSpentAreNotOfferedAgain) {
    const auto spend = [](const char* item) {
        ChangeAccount([item](service::Account& account) { account.Pay({{item, account.GetUnits(item)}}); });
    };
    spend("COMMON_UPGRADE_METAL");
    dynamic_cast<UiSuperstarScreen&>(*ScreenController::Instance->GetCurrentScreen())
        .OpenAbilityPopup("ROLLING_THUNDER");
    Press("Upgrade");
    ASSERT_TRUE(RunUntil([] { return Has("COMMON_UPGRADE_METAL") == 0; }, 10));
    EXPECT_FALSE(Input::Get().Press("Upgrade"));
    PopupManager::Instance->HideAll();
    spend("COMMON_1_TRAINING");
    Train(1);
    ASSERT_TRUE(RunUntil([] { return Has("COMMON_1_TRAINING") == 0; }, 10));
    EXPECT_FALSE(Input::Get().Press("Card1"));
}

TEST_F(Upgrade, WhatIsMissingIsToldWithTheWayToIt) {
    auto& wallet = BackendDataManager::instance->playerProfileData.data.wallet;
    std::vector<GameItem> currencies = wallet.currencies;
    std::ranges::find(currencies, "COMMON_ENHANCER", &GameItem::id)->units = 2;
    wallet.UpdateAllCurrencies(&currencies);
    const int gems = Has("GEMS");
    Press("CommonItem/Find");
    ASSERT_TRUE(dynamic_cast<FindPopup*>(PopupManager::Instance->GetCurrentPopup()));
    Press("COMMON_ENHANCER_10/Buy");
    ASSERT_TRUE(RunUntil([] { return Has("COMMON_ENHANCER") == 16; }, 5)); // the service never lost the four
    EXPECT_EQ(Has("GEMS"), gems - 12);
}

TEST_F(Upgrade, WhoeverLacksASuperstarAltogetherReadsWhereTheFirstOneJoins) {
    for (const auto& [superstar, source] :
         {std::pair("SELVA_ORTHENE_STAR_2", "FIND_RIDER"), {"KORINNA_STAR_2", "FIND_STARRED_RIDER"}}) {
        ASSERT_TRUE(Visit(eScreens::SuperstarRoasterScreen));
        Select(superstar); // as the roster offers them
        Press("Find");
        const auto* popup = dynamic_cast<FindPopup*>(PopupManager::Instance->GetCurrentPopup());
        ASSERT_TRUE(popup) << superstar;
        EXPECT_EQ(popup->m_source->m_term, source);
        PopupManager::Instance->HideAll();
    }
}

TEST_F(Upgrade, TheStoreHasWhatIsMissingWhereItsButtonLeadsOnceADay) {
    auto& screen = dynamic_cast<UiSuperstarScreen&>(*ScreenController::Instance->GetCurrentScreen());
    auto& wallet = BackendDataManager::instance->playerProfileData.data.wallet;
    const auto buyMissing = [&](const char* item, const char* find, const char* card) {
        SCOPED_TRACE(card);
        ASSERT_TRUE(Visit(eScreens::SuperstarScreen));
        const int before = Has(item);
        std::vector<GameItem> currencies = wallet.currencies;
        std::ranges::find(currencies, item, &GameItem::id)->units = 0; // the service never lost them
        wallet.UpdateAllCurrencies(&currencies);
        if (std::string(item).ends_with("METAL")) screen.OpenAbilityPopup("ROLLING_THUNDER");
        Press(find);
        Press("Buttons/Store");
        ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::StoreScreen); }));
        Press(card);
        ASSERT_TRUE(RunUntil([&] { return Has(item) == before + 10; }, 5));
        PopupManager::Instance->HideAll();
        Run(0.1);
        EXPECT_FALSE(Input::Get().Press(card));
    };
    buyMissing("COMMON_ENHANCER", "CommonItem/Find", "INSIGNIA_MIX/Buy");
    buyMissing("COMMON_UPGRADE_METAL", "Find", "DAILY_METALS/Buy");
}

TEST_F(Upgrade, ABoughtPackSaysHowMuchItIsButDoesNotCoverARace) {
    const auto isToldOf = [this](eScreens screen) {
        ShowFindPopup({.item = "COMMON_ENHANCER"});
        Run(0.1);
        const int before = Has("COMMON_ENHANCER");
        Input::Get().Press("COMMON_ENHANCER_10/Buy");
        ScreenController::Instance->m_currentScreen = screen; // by the time of the answer
        EXPECT_TRUE(RunUntil([&] { return Has("COMMON_ENHANCER") == before + 10; }, 5));
        const UiPopup& popup = *PopupManager::Instance->GetCurrentPopup();
        const bool isTold = popup.m_popupName == ePopupName::GenericRewardPopup;
        EXPECT_TRUE(!isTold || popup._TextBody->m_text == "x10");
        PopupManager::Instance->HideAll();
        return isTold;
    };
    EXPECT_TRUE(isToldOf(eScreens::SuperstarScreen));
    EXPECT_FALSE(isToldOf(eScreens::GamePlayScreen));
}

TEST_F(Upgrade, APackOnItsWayIsNotOfferedAgainBeforeItIsThere) {
    const auto buy = [] {
        ShowFindPopup({.item = "COMMON_ENHANCER"});
        LayOutInterface();
        return Input::Get().Press("COMMON_ENHANCER_10/Buy"); // returns before the answer
    };
    const int before = Has("COMMON_ENHANCER");
    EXPECT_TRUE(buy());
    PopupManager::Instance->HideAll();
    EXPECT_FALSE(buy());
    ASSERT_TRUE(RunUntil([&] { return Has("COMMON_ENHANCER") == before + 10; }, 5));
    PopupManager::Instance->HideAll();
    EXPECT_TRUE(buy());
}

TEST_F(Upgrade, BoughtTrainingCardsLieThereAtOnce) {
    Press("Training/Train");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::SuperstarTrainingScreen); }));
    Press("Foot/Find");
    Press("COMMON_TRAINING_10/Buy");
    ASSERT_TRUE(RunUntil([] { return Has("COMMON_1_TRAINING") == 20; }, 5));
    PopupManager::Instance->HideAll();
    Run(0.1);
    EXPECT_TRUE(Input::Get().Press("Card12"));
}

TEST_F(Upgrade, OneStillToBeWonIsShownAtItsBestAndStaysAsItIs) {
    ASSERT_TRUE(Visit(eScreens::SuperstarRoasterScreen));
    Select("TAMIRE_STAR_1");
    auto& screen = dynamic_cast<UiSuperstarScreen&>(*ScreenController::Instance->GetScreen(eScreens::SuperstarScreen));
    ASSERT_TRUE(RunUntil([&] { return screen.healthText->m_text != "--"; }, 5));
    EXPECT_EQ(m_star->m_training_level, 1);
    EXPECT_EQ(m_star->m_quality_level, 1);
    EXPECT_FALSE(Input::Get().Press("Training/Train"));
    Press("Next");
    EXPECT_TRUE(CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId)->m_isOwned);
}

TEST_F(Upgrade, WhatExplainsOneStillToBeWonShowsItsBestToo) {
    ASSERT_TRUE(Visit(eScreens::SuperstarRoasterScreen));
    Select("TAMIRE_STAR_1");
    auto& screen = dynamic_cast<UiSuperstarScreen&>(*ScreenController::Instance->GetCurrentScreen());
    screen.ShowInfo("SuperstarInfoPopup");
    const auto& popup = dynamic_cast<SuperstarInfoPopup&>(*PopupManager::Instance->GetCurrentPopup());
    EXPECT_EQ(popup.m_plate->m_power->m_text, screen.m_condition->m_plate->m_power->m_text);
    PopupManager::Instance->HideAll();
}

TEST_F(Upgrade, ALateTrainingIsNotCelebratedWithAnotherSuperstar) {
    const std::string other = "MORTVALE_STAR_1";
    CharacterManager::Instance().GetMySuperStar(other)->m_training_level = 2;
    Train(6);
    Object& screen = ScreenController::Instance->GetCurrentScreen()->GetObject();
    screen.SetActive(false);
    GameManager::instance->currentSelectedCharId = other;
    screen.SetActive(true);
    ASSERT_TRUE(RunUntil([this] { return m_star->m_training_level == 3; }, 10));
    Run(1);
    EXPECT_TRUE(IsShown(eScreens::SuperstarTrainingScreen));
}

TEST_F(Upgrade, ATrainingAnsweredOnTheSuperstarsPageChangesItsFigures) {
    const auto& page = dynamic_cast<const UiSuperstarScreen&>(*ScreenController::Instance->GetCurrentScreen());
    const std::string health = page.healthText->m_text;
    OzyXManager::instance->TrainACharacter([this](const auto& changed) { ApplyUpgrade(*m_star, changed); }, {},
                                           m_star->m_characterId, {{"COMMON_1_TRAINING", 6}});
    ASSERT_TRUE(RunUntil([this] { return m_star->m_training_level == 3; }, 10));
    EXPECT_EQ(page.healthText->m_text, std::to_string(m_star->m_myStats.m_health));
    EXPECT_NE(page.healthText->m_text, health);
}

TEST_F(Upgrade, AnAbilityUpgradedBelowAnotherPopupThenShowsItsNewLevel) {
    dynamic_cast<UiSuperstarScreen&>(*ScreenController::Instance->GetCurrentScreen())
        .OpenAbilityPopup("ROLLING_THUNDER");
    const auto& popup = dynamic_cast<const AbilityInfoPopup&>(*PopupManager::Instance->GetCurrentPopup());
    Input::Get().Press("Upgrade");
    PopupManager::Instance->ShowToClose(ePopupName::GenericPopup); // e.g. of a purchase
    ASSERT_TRUE(RunUntil([this] { return m_star->m_abilities.front().m_level == 2; }, 10));
    PopupManager::Instance->Hide();
    EXPECT_TRUE(popup.m_MaxLevelReachedTxt->GetObject().IsActive()) << "the quality comes first";
    PopupManager::Instance->HideAll();
}

TEST_F(Upgrade, AnAbilityOpenedAgainBeforeTheAnswerThenShowsItsNewLevel) {
    auto& screen = dynamic_cast<UiSuperstarScreen&>(*ScreenController::Instance->GetCurrentScreen());
    screen.OpenAbilityPopup("ROLLING_THUNDER");
    Input::Get().Press("Upgrade");
    Input::Get().m_onBack.Raise();
    screen.OpenAbilityPopup("ROLLING_THUNDER");
    ASSERT_TRUE(RunUntil([this] { return m_star->m_abilities.front().m_level == 2; }, 10));
    Run(0.1);
    EXPECT_FALSE(Input::Get().Press("Upgrade")) << "at the old price";
    PopupManager::Instance->HideAll();
}

TEST_F(Upgrade, ANewSuperstarHasItsShowAndLeadsBack) {
    UiSuperstarUnLockScreen::Introduce("TAMIRE_STAR_1", eScreens::SuperstarScreen);
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::SuperStarUnlockScreen); }, 20));
    GameManager::instance->UpdateLocalData(nullptr, nullptr);                 // any reply
    ASSERT_TRUE(RunUntil([] { return Input::Get().Press("Continue"); }, 12)); // without a tap, too
    const auto& screen =
        dynamic_cast<UiSuperstarUnLockScreen&>(*ScreenController::Instance->GetScreen(eScreens::SuperStarUnlockScreen));
    EXPECT_EQ(screen.m_plate->m_name->m_term,
              CharacterManager::Instance().GetMySuperStar("TAMIRE_STAR_1")->m_displayName);
    ASSERT_TRUE(PopupManager::Instance->IsPopup());
    Press("Continue");
    EXPECT_FALSE(PopupManager::Instance->IsPopup());
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::SuperstarScreen); }));
}

TEST_F(Upgrade, ANewSuperstarIsIntroducedThoughAnotherReplyCameBeforeThePress) {
    GameManager::instance->m_newCharacterId = "TAMIRE_STAR_1";
    RewardItem reward;
    reward.inventory = {{"TAMIRE_STAR_1", 1}};
    RewardPopup::Show(reward);
    GameManager::instance->UpdateLocalData(nullptr, nullptr);
    Press("Continue");
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::SuperStarUnlockScreen); }, 20));
}

TEST_F(Upgrade, ASuperstarWonTwiceBecomesSomethingElse) {
    OtherApiUpdates updates;
    updates.liquidate = {{"KORINNA_STAR_1", 1, {{"GEMS", 50}}}};
    GameManager::instance->AddLiquidateItem(updates);
    const int gems = Has("GEMS");
    PopupManager::Instance->ShowToClose(ePopupName::CharacterUnlockPopup);
    Press("Continue");
    ASSERT_EQ(PopupManager::Instance->GetCurrentPopup()->m_popupName, ePopupName::LiquidatePopup);
    EXPECT_EQ(Has("GEMS"), gems); // they came with the reply
    Press("Continue");
    EXPECT_FALSE(PopupManager::Instance->IsPopup());
}
