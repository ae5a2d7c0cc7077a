// From the home screen to a campaign race by clicks alone, and back with its result.
#include "game/audio/SoundController.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/NetworkVerifier.h"
#include "game/backend/ozyx/OzyXSetting.h"
#include "game/campaign/CampaignManager.h"
#include "game/campaign/race/CampaignEndSender.h"
#include "game/campaign/race/UiCampaignVsScreen.h"
#include "game/home/UiHomeScreen.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/player/LevelProgress.h"
#include "game/player/LevelUpPanel.h"
#include "game/records/CampaignProgression.h"
#include "game/records/PlayerLevelProgression.h"
#include "game/roster/SuperstarPlate.h"
#include "game/roster/superstars/UiSuperstarUnLockScreen.h"
#include "game/shell/GameManager.h"
#include "game/shell/popups/PopupManager.h"
#include "game/tutorial/narration/NarrationSystem.h"
#include "tests/shell/GameTest.h"

#include <filesystem>

using namespace engine;

namespace {

class CampaignWay : public GameTest {
protected:
    CampaignWay() { GoHome(); }

    void Click(const std::string& button, eScreens next) {
        EXPECT_TRUE(Input::Get().Press(button)) << button;
        EXPECT_TRUE(RunUntil([&] { return IsShown(next); })) << button;
    }
    void TapTheFirstAct() {
        Click("HomeScreen/Play", eScreens::CampaignModeScreen);
        Click("Campaign", eScreens::CampaignSelectScreen);
        Click("CAMPAIGN_DUST_ROAD", eScreens::CampaignActSelectScreen);
        const auto& campaign = CampaignManager::Instance().m_selectedCampaign;
        ASSERT_TRUE(RunUntil([&] { return !campaign->m_acts.front().m_isLocked; })); // progress is in
        EXPECT_TRUE(Input::Get().Press("DUST_ROAD_ACT_1"));
    }
    void GoToTheMap() {
        TapTheFirstAct();
        ASSERT_TRUE(RunUntil([&] { return IsShown(eScreens::CampaignRaceViewScreen); }));
        EXPECT_EQ(PopupManager::Instance->GetCurrentPopup()->m_popupName, ePopupName::CutScenePopup);
        Tap("Return"); // ends the film
        Run(2);
    }
    void ChooseRider() {
        Click("Player", eScreens::CampaignSelectSuperstarScreen);
        Click("Row/Card", eScreens::CampaignVsScreen);
    }
    void StartRace(std::size_t number = 0) {
        CampaignManager& campaign = CampaignManager::Instance();
        campaign.OnSelectRace.Raise({campaign.m_selectedDifficulty, &campaign.m_selectedDifficulty->at(number)});
        const std::string star = CharacterManager::Instance().OwnedSuperStars().front()->m_characterId;
        bool isStarted = false;
        OzyXManager::instance->Campaign_StartRace([&](const auto&) { isStarted = true; }, {}, "CAMPAIGN_DUST_ROAD",
                                                  "DUST_ROAD_ACT_1", "CHAPTER_1_1", std::to_string(number + 1),
                                                  "normal", star, CampaignEndSender::Instance->StoreRaceId());
        ASSERT_TRUE(RunUntil([&] { return isStarted; }));
    }
    void WinFirstRace() {
        StartRace();
        bool isEnded = false;
        const auto take = [&](const CampaignProgressionData& progression) {
            CampaignManager::Instance().UpdateProgression_Campaign(progression);
            isEnded = true;
        };
        CampaignEndSender::Instance->Send(
            true, 0, [&] { OzyXManager::instance->Campaign_GetCampaignProgress(take, {}, "CAMPAIGN_DUST_ROAD"); }, {});
        ASSERT_TRUE(RunUntil([&] { return isEnded; }));
    }
    // Of the first act's chapters, as if ridden on another device.
    static void WinLastRaces() {
        ChangeAccount([](service::Account& account) {
            for (const auto& [chapter, last] : {std::pair("CHAPTER_1_1", 5), std::pair("CHAPTER_1_2", 6)}) {
                CampaignChapterProgressionData progress;
                progress.m_chapterId = chapter;
                progress.m_normal.completed_races = {last};
                progress.m_isCompleted = true;
                account.Save("chapter", progress, chapter);
            }
        });
    }
    static int GetCoins() { return BackendDataManager::instance->playerProfileData.data.wallet.GetCurrency("COIN"); }
};

} // namespace

TEST_F(CampaignWay, LeadsToTheFirstRace) {
    Preferences::Get().SetInt("PrefKey_CampaignDifficulty_CHAPTER_1_1", 2); // of a player whose saved game is lost
    GoToTheMap();
    EXPECT_EQ(CampaignManager::Instance().m_selectedDifficultyType, eCampaignDifficulty::NORMAL);
    Press("Race2/Body/Disc"); // is not open
    EXPECT_FALSE(PopupManager::Instance->IsPopup());
    Press("Race1/Body/Disc");
    ASSERT_TRUE(NarrationSystem::Instance->IsPlaying());
    for (int line = 0; line < 4; ++line) Press("DoubleChar");
    EXPECT_FALSE(NarrationSystem::Instance->IsPlaying());
    ASSERT_TRUE(PopupManager::Instance->IsPopup());
    Press("FirstWin/Row/Cell"); // tells what it is for, until the next touch
    EXPECT_TRUE(Input::Get().Press("InfoBubble"));
    EXPECT_FALSE(Input::Get().Press("InfoBubble"));
    Click("Buttons/Ride", eScreens::CampaignVsScreen);

    Press("CampaignVsScreen/Race"); // with nobody
    Run(0.5);
    Click("Player", eScreens::CampaignSelectSuperstarScreen);
    Input::Get().m_onBack.Raise();
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignVsScreen); }));
    EXPECT_EQ(GameManager::instance->currentSelectedCharId, "") << "nobody was chosen";
    Click("Right/Gems", eScreens::StoreScreen);
    Input::Get().m_onBack.Raise();
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignVsScreen); }));
    EXPECT_EQ(GameManager::instance->currentSelectedCharId, "");
    ChooseRider();
    const int energy = CampaignManager::CampaignEnergy();
    Press("CampaignVsScreen/Race");
    ASSERT_TRUE(RunUntil([this] { return m_world.IsSceneLoaded("CommonIngameScene"); }));
    EXPECT_EQ(CampaignManager::CampaignEnergy(), energy - 3);
    EXPECT_EQ(GamePlayDataManager::Instance().m_matchMakingData->m_allPlayers.size(), 6u);

    const auto hasMenuMusic = [] {
        return SoundController::pInstance()->m_SoundHelper.IsBgMusicPlaying(BGMusicType::MenuBgMusic);
    };
    EXPECT_TRUE(RunUntil([&] {
        Audio::Get().Update(0.1f); // the window does that
        return !hasMenuMusic();
    }));
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::CampaignRaceViewScreen); // quits
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignRaceViewScreen); }));
    EXPECT_TRUE(hasMenuMusic());
}

TEST_F(CampaignWay, WhoeverLeavesBeforeTheRaceIsOpenedStaysWhereHeIs) {
    GoToTheMap();
    Press("Race1/Body/Disc");
    Press("DoubleChar/Skip");
    Click("Buttons/Ride", eScreens::CampaignVsScreen);
    ChooseRider();
    const int energy = CampaignManager::CampaignEnergy();
    EXPECT_TRUE(Input::Get().Press("CampaignVsScreen/Race"));
    EXPECT_TRUE(Input::Get().Press("Right/Home")); // in the same frame: no answer can come between
    EXPECT_TRUE(RunUntil([&] { return CampaignManager::CampaignEnergy() < energy; })) << "the answer";
    EXPECT_TRUE(RunUntil([&] { return CampaignManager::CampaignEnergy() == energy; })) << "it is given back";
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::HomeScreen); }));
    Run(2);
    EXPECT_FALSE(m_world.IsSceneLoaded("CommonIngameScene"));
}

TEST_F(CampaignWay, AnActWhoseFirstChapterCannotBeFetchedStaysClosed) {
    CampaignManager::Instance().GetCampaignData("CAMPAIGN_DUST_ROAD")->m_acts.front().m_chapters.front() = "CHAPTER_0";
    TapTheFirstAct();
    Http::Get().WaitForAll(60);
    Run(2);
    EXPECT_TRUE(IsShown(eScreens::CampaignActSelectScreen)) << "its map would be empty";
}

TEST_F(CampaignWay, ATapOnAnActAsksAgainForAProgressionThatWasNotReceived) {
    Click("HomeScreen/Play", eScreens::CampaignModeScreen);
    Click("Campaign", eScreens::CampaignSelectScreen);
    Http::Get().WaitForAll(60); // a request that fails covers the campaigns with its message
    StopService();
    Click("CAMPAIGN_DUST_ROAD", eScreens::CampaignActSelectScreen);
    ASSERT_TRUE(RunUntil([] { return PopupManager::Instance->IsPopup(); })) << "there is no network";
    StartService();
    ASSERT_TRUE(RunUntil([] { return OzyX::NetworkVerifier::IsInternetAvailable(); }));
    Http::Get().WaitForAll(60); // other requests may have failed, each with a message of its own
    Run(0.1);
    PopupManager::Instance->HideAll();
    Press("DUST_ROAD_ACT_1");
    const auto& campaign = CampaignManager::Instance().m_selectedCampaign;
    EXPECT_TRUE(RunUntil([&] { return !campaign->m_acts.front().m_isLocked; }));
    Click("DUST_ROAD_ACT_1", eScreens::CampaignRaceViewScreen);
}

TEST_F(CampaignWay, WhoeverLeavesBeforeChoosingARiderFindsTheOldOneInTheMenus) {
    const std::string rider = GameManager::instance->currentSelectedCharId;
    GoToTheMap();
    Press("Race1/Body/Disc");
    Press("DoubleChar/Skip");
    Click("Buttons/Ride", eScreens::CampaignVsScreen);
    EXPECT_EQ(GameManager::instance->currentSelectedCharId, "");
    Click("Right/Home", eScreens::HomeScreen);
    EXPECT_TRUE(RunUntil([&] { return GameManager::instance->currentSelectedCharId == rider; }));
    EXPECT_TRUE(m_world.FindFirst<UiHomeScreen>()->m_superstar->GetObject().IsActive());
    GameManager::instance->currentSelectedCharId.clear(); // as by the way back, without the home screen
    Click("HomeScreen/Play", eScreens::CampaignModeScreen);
    EXPECT_EQ(GameManager::instance->currentSelectedCharId, rider);
}

TEST_F(CampaignWay, EnterTakesTheFramedRiderWhoIsOfferedWhatIsLeftToUpgrade) {
    MySuperStar& strongest = *CharacterManager::Instance().OwnedSuperStars().back();
    strongest.m_quality_level = strongest.m_max_quality;
    strongest.m_training_level = CharacterManager::Instance().m_trainingManager.GetMaxTrainingLevel(strongest)->m_level;
    GoToTheMap();
    Press("Race1/Body/Disc");
    Press("DoubleChar/Skip");
    Click("Buttons/Ride", eScreens::CampaignVsScreen);
    for (const int abilityLevel : {1, 13}) {
        for (MySuperStarAbility& ability : strongest.m_abilities) ability.m_level = abilityLevel;
        Click("Player", eScreens::CampaignSelectSuperstarScreen);
        Tap("Return");
        ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignVsScreen); }));
        EXPECT_EQ(GameManager::instance->currentSelectedCharId, strongest.m_characterId);
        const auto& versus = dynamic_cast<UiCampaignVsScreen&>(*ScreenController::Instance->GetCurrentScreen());
        EXPECT_EQ(versus.m_upgrade->IsActive(), abilityLevel == 1);
    }
}

TEST_F(CampaignWay, AnActOpensThoughProgressComesAgainWhileItLoads) {
    std::filesystem::remove_all(CampaignManager::DIR_PATH());
    TapTheFirstAct();
    CampaignManager& campaign = CampaignManager::Instance();
    campaign.OnSelectCampaignDone.Raise(campaign.m_selectedCampaign);
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignRaceViewScreen); }));
}

TEST_F(CampaignWay, AMapWithoutAnActIsNoPlaceToComeBackTo) {
    ASSERT_TRUE(Visit(eScreens::SuperstarScreen));
    SceneController::Instance->ShowScreen(eScreens::CampaignRaceViewScreen);
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignSelectScreen); }));
    Input::Get().m_onBack.Raise();
    EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::SuperstarScreen); }));
}

TEST_F(CampaignWay, ADoublePressThatEndsTheFilmReachesNothingOnTheMap) {
    TapTheFirstAct();
    ASSERT_TRUE(RunUntil([&] { return IsShown(eScreens::CampaignRaceViewScreen); }));
    Press("CutScenePopup/Skip");
    Press("Difficulties/Insane");
    Input::Get().m_onBack.Raise();
    ASSERT_TRUE(RunUntil([] { return !PopupManager::Instance->IsPopup(); }));
    Run(1);
    EXPECT_TRUE(IsShown(eScreens::CampaignRaceViewScreen));
    const CampaignManager& campaign = CampaignManager::Instance();
    EXPECT_EQ(&*campaign.m_selectedDifficulty, &campaign.m_selectedChapter->GetRaces(eCampaignDifficulty::NORMAL));
}

TEST_F(CampaignWay, TheFilmWaitsWhileTheWindowIsMinimised) {
    TapTheFirstAct();
    ASSERT_TRUE(RunUntil([&] { return IsShown(eScreens::CampaignRaceViewScreen); }));
    m_world.Pause(true);
    Run(60);
    EXPECT_TRUE(PopupManager::Instance->IsPopup()) << "it is shown only once";
    m_world.Pause(false);
    EXPECT_TRUE(RunUntil([] { return !PopupManager::Instance->IsPopup(); })) << "it ends by itself";
}

TEST_F(CampaignWay, ABackKeyDuringADialogueReachesNothing) {
    GoToTheMap();
    Press("Race1/Body/Disc");
    Input::Get().m_onBack.Raise();
    Run(1);
    EXPECT_TRUE(IsShown(eScreens::CampaignRaceViewScreen));
    bool isEarlierTold = false, isSkipped = false;
    NarrationSystem& system = *NarrationSystem::Instance;
    system.StartNarration("CHAPTER_1_1_RACE_1_BEFORE", [&](bool, bool) { isEarlierTold = true; });
    system.StartNarration("CHAPTER_1_1_RACE_2_BEFORE", [&](bool, bool skipped) { isSkipped = skipped; });
    EXPECT_TRUE(isEarlierTold) << "nobody waits for ever";
    PopupManager::Instance->HideAll(); // the race's card has come by then
    Press("DoubleChar/Skip");
    EXPECT_TRUE(isSkipped);
    std::pair<bool, bool> unknown{true, true};
    system.StartNarration("NO_SUCH", [&](bool isCompleted, bool skipped) { unknown = {isCompleted, skipped}; });
    EXPECT_EQ(unknown, std::pair(false, false));
}

TEST_F(CampaignWay, AWinIsFollowedByItsStory) {
    GoToTheMap();
    WinFirstRace();
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::CampaignResultRewardsScreen);
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignResultRewardsScreen); }));
    Run(4);
    Click("Continue", eScreens::CampaignRaceViewScreen);
    EXPECT_TRUE(NarrationSystem::Instance->IsPlaying());
    Press("SingleChar");
    EXPECT_FALSE(NarrationSystem::Instance->IsPlaying());
}

// A case that was pressed at home may open over the map, as late as its answer comes.
TEST_F(CampaignWay, AStoryMayEndAfterItsMapWasLeft) {
    GoToTheMap();
    WinFirstRace();
    ASSERT_TRUE(Visit(eScreens::HomeScreen));
    ASSERT_TRUE(Visit(eScreens::CampaignRaceViewScreen));
    ASSERT_TRUE(NarrationSystem::Instance->IsPlaying());
    ASSERT_TRUE(Visit(eScreens::StoreScreen));
    Press("SingleChar");
    EXPECT_FALSE(NarrationSystem::Instance->IsPlaying());
    ASSERT_TRUE(Visit(eScreens::CampaignRaceViewScreen));
    Run(1);
    Press("Race2/Body/Disc");
    EXPECT_TRUE(NarrationSystem::Instance->IsPlaying()) << "it is open";
}

// Replies that no screen waits for may arrive in between.
TEST_F(CampaignWay, WhatARaceBroughtIsToldOnceAndInOrder) {
    GoToTheMap();
    const std::string own = "KORINNA_STAR_1", added = "MORTVALE_STAR_2";
    const auto tell = [&](const std::vector<GameItem>& superstars) {
        GenericApiResponseClass<CampaignRaceEndApiResponseData> reply;
        reply.m_data.emplace().m_rewards.inventory = superstars;
        reply.m_otherUpdates.emplace().liquidate = {{own, 1, {{"GEMS", 100}}}};
        reply.m_otherUpdates->level_up.emplace();
        GameManager::instance->m_endRaceCampaign = std::make_shared<const decltype(reply)>(reply);
        EXPECT_TRUE(Visit(eScreens::CampaignResultRewardsScreen));
        std::string told;
        for (int step = 0; step < 300 && !IsShown(eScreens::CampaignRaceViewScreen); ++step) {
            if (GameManager::IsReadyForLateReply()) GameManager::instance->UpdateLocalData(nullptr, nullptr);
            const PopupManager& popups = *PopupManager::Instance;
            const std::string shown = popups.IsPopup() ? ToName(popups.GetCurrentPopup()->m_popupName)
                                                       : ToName(SceneController::GetCurrentScreen());
            if (!LevelUpPanel::IsOpen() && Input::Get().Press("Continue")) told += shown + " ";
            Run(0.1);
        }
        return told;
    };
    const std::string level = "LevelUpPopup ContentUnlockPopup CampaignResultRewardsScreen ";
    const std::string conversion = "CharacterUnlockPopup LiquidatePopup CampaignResultRewardsScreen ";
    EXPECT_EQ(tell({{own, 1}}), level + conversion);
    EXPECT_EQ(tell({{own, 1}, {added, 1}}), level + "SuperStarUnlockScreen " + conversion);
    EXPECT_EQ(UiSuperstarUnLockScreen::GetSuperstar(), added);

    ChangeAccount([](service::Account& account) {
        account.ChangeScores().XP = GetPlayerLevels().FindLevel(5)->min_score;
        RewardItem reward; // of that level, too
        reward.inventory = {{"OTTO_VELMIRE_STAR_1", 1}};
        account.Give(reward);
    });
    BackendDataManager::instance->playerProfileData.data.scores.LEVEL = 5;
    EXPECT_EQ(tell({{own, 1}}), "LevelUpPopup CharacterUnlockPopup LiquidatePopup ContentUnlockPopup "
                                "CampaignResultRewardsScreen " +
                                    conversion);
}

TEST_F(CampaignWay, AnEndThatFoundNoServerIsCountedOnce) {
    GoToTheMap();
    StartRace();
    const CampaignManager& campaign = CampaignManager::Instance();
    const int coins = GetCoins();
    WinLastRaces(); // so that this end completes the act

    StopService();
    CampaignEndSender& sender = *CampaignEndSender::Instance;
    bool hasFailed = false;
    sender.Send(true, 0, {}, [&](int) { hasFailed = true; });
    ASSERT_TRUE(RunUntil([&] { return hasFailed; }));
    EXPECT_TRUE(sender.IsKeeping());
    EXPECT_FALSE(PopupManager::Instance->IsPopup()) << "it need not be tried again";
    Run(0.1);
    const Object& notice = *ScreenController::Instance->GetCurrentScreen()->GetObject().Find("Kept");
    EXPECT_TRUE(notice.IsActive());

    StartService();
    ASSERT_TRUE(RunUntil([&] { return !sender.IsKeeping(); }));
    Run(0.1);
    EXPECT_FALSE(notice.IsActive());
    EXPECT_GE(GetCoins(), coins + 200);
    const int paid = GetCoins();
    EXPECT_TRUE(RunUntil([&] {
        return campaign.m_selectedDifficulty->at(1).m_currentStatus == eCampaighRaceStstus::ACTIVE;
    })) << "on the map that is shown";
    EXPECT_FALSE(campaign.m_selectedCampaign->m_acts[1].m_isLocked);
    Run(25); // it has nothing more to say
    EXPECT_EQ(GetCoins(), paid);
}

// The map still offers the race when its win is counted by the next start, or on the way there.
TEST_F(CampaignWay, ARaceWhoseWinIsCountedLateIsNotPaidAgain) {
    GoToTheMap();
    CampaignEndSender& sender = *CampaignEndSender::Instance;
    sender.CancelInvoke(); // it would try again by itself
    for (const bool isCountedBefore : {false, true}) {
        const std::size_t race = isCountedBefore;
        Press("Race" + std::to_string(race + 1) + "/Body/Disc");
        Press("Skip");
        Click("Buttons/Ride", eScreens::CampaignVsScreen);
        ChooseRider();
        StartRace(race);
        bool hasFailed = false;
        std::string& host = OzyX::OzyXSetting::Instance().productionHost;
        const std::string service = std::exchange(host, "http://127.0.0.1:9");
        sender.Send(true, 0, {}, [&](int) { hasFailed = true; });
        ASSERT_TRUE(RunUntil([&] { return hasFailed; }));
        host = service;
        PopupManager::Instance->HideAll();
        if (isCountedBefore) sender.OnStart();
        ASSERT_TRUE(RunUntil([&] { return sender.IsKeeping() != isCountedBefore; }));
        Http::Get().WaitForAll(60);
        Run(0.1);

        const int energy = CampaignManager::CampaignEnergy();
        Press("CampaignVsScreen/Race");
        EXPECT_TRUE(RunUntil([this] { return IsShown(eScreens::CampaignRaceViewScreen); }));
        EXPECT_EQ(CampaignManager::CampaignEnergy(), energy);
        EXPECT_TRUE(RunUntil([&] {
            return CampaignManager::Instance().m_selectedDifficulty->at(race + 1).m_currentStatus ==
                   eCampaighRaceStstus::ACTIVE;
        }));
        Press("Skip");
        Run(4);
    }
}
