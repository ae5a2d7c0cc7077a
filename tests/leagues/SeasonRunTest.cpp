// A whole season, day by day, as a player who does all that it asks; and then the next one.
#include "game/backend/BackendDataManager.h"
#include "game/backend/OzyXManager.h"
#include "game/leagues/challenges/ChallengesManager.h"
#include "game/leagues/challenges/InGameChallenges.h"
#include "game/leagues/challenges/RaceRules.h"
#include "game/leagues/league/LeagueSystemManager.h"
#include "game/leagues/season/SeasonManager.h"
#include "game/records/InboxData.h"
#include "service/Clock.h"
#include "tests/shell/GameTest.h"

#include <algorithm>
#include <set>

using namespace engine;

namespace {

constexpr int Days = 28;

class SeasonRun : public GameTest, public testing::WithParamInterface<bool> { // with or without the pass
protected:
    SeasonRun() {
        service::ReadMachineClock = [] { return s_now; };
        s_now = DateTime(2026, 1, 29, 8); // a season's first morning
        GoHome();
        SetUpPlayer();
    }

    // An experienced player; in one of the two variants also with the challenges for new players.
    void SetUpPlayer() {
        ChangeAccount([](service::Account& account) {
            account.profile.scores.LEVEL = 20;
            account.profile.has_season_pass = GetParam();
            if (GetParam()) account.profile.joined_date = "2025-06-01T00:00:00Z";
            Held().playerProfileData.data = account.profile;
        });
        Manager().activeChallenges.clear(); // those of a new player
    }
    static BackendDataManager& Held() { return *BackendDataManager::instance; }
    static const MilestoneDetails& Tiers() { return Held().usersSeasonProgression->data.milestone_details; }
    static ChallengesManager& Manager() { return *ChallengesManager::Instance; }

    void Refresh() {
        Http::Get().WaitForAll(60); // the next request must not overtake earlier reports
        Run(0.1);
        Held().usersSeasonProgression.reset();
        OzyXManager::instance->FetchUsersSeasonProgression(Held().seasonStaticData->data.id);
        ASSERT_TRUE(RunUntil([&] { return Held().usersSeasonProgression.has_value(); }));
    }

    // Does all that the challenge may ask for, in one race or with one press.
    void Do(const Challenge& challenge) {
        const FetchSeasonStaticDataChallenge& task = challenge.challengeData;
        Object& object = m_world.NewObject("Race");
        object.SetActive(false);
        InGameChallenges& race = object.Add<InGameChallenges>();
        using Fact = GAME_CHALLENGES;
        for (const Fact fact :
             {Fact::eDistanceTravelled, Fact::eAbilities, Fact::eRaceCompletion, Fact::eTurbo, Fact::eTurboInSeconds,
              Fact::eObstacleHit, Fact::eWeaponUsed, Fact::eOpponetKnockOut, Fact::eRank})
            race.m_InGameChallengeDictionary[fact] = "1";
        race.m_InGameChallengeDictionary[Fact::eOpponentDamage] = race.m_InGameChallengeDictionary[Fact::eMoney] =
            "300";
        race.m_InGameChallengeDictionary[Fact::eMode] = !task.z_value.empty()   ? task.z_value
                                                        : !task.y_value.empty() ? task.y_value
                                                                                : "vaultrun";
        race.pickupTypeNumDic[PICKUP_TYPE::eNitro] = race.opponentKnockDown = 1;
        Manager().UpdateChallengeData(race);
        m_world.Destroy(&object);
        ChallengesManager::CountInMenu(GetChallengeId(task.event_key),
                                       GetChallengeId(task.event_key) == CHALLENGE_ID::GAIN_X_AMOUNT_OF_PLAYER_XP ? 200
                                                                                                                  : 1);
    }

    int Claim(const std::function<void(OzyXManager::Done, OzyXManager::Failure)>& send) {
        int code = 0;
        send([&] { code = 200; }, [&](int failure) { code = failure; });
        EXPECT_TRUE(RunUntil([&] { return code != 0; }));
        return code;
    }
    bool ClaimTier(int level, const char* type) {
        return Claim([&](auto done, auto failed) {
                   OzyXManager::instance->ClaimMilestoneRewards(Held().seasonStaticData->data.id, std::to_string(level),
                                                                type, done, failed);
               }) == 200;
    }
    bool ClaimChallenge(const std::string& id) {
        return Claim([&](auto done, auto failed) { OzyXManager::instance->ClaimChallengeRewards(id, done, failed); }) ==
               200;
    }

    static inline DateTime s_now;
};

TEST_P(SeasonRun, EverythingCanBeDoneAndIsPaidOnceAndTheNextSeasonBeginsAfresh) {
    std::multiset<int> free, premium;
    for (int day = 1; day <= Days; ++day) {
        Refresh();
        for (const auto& each : std::vector(Manager().activeChallenges)) {
            for (int times = 0; !each->isCompleted && times < 100; ++times) Do(*each);
            EXPECT_TRUE(each->isCompleted) << each->challengeData.event_key;
        }
        Refresh();
        const bool isLast = day == Days;
        for (const auto& each : Manager().activeChallenges) {
            if (each->isClaimed || (isLast && each->week == 0)) continue; // the last day's are forgotten
            EXPECT_EQ(ClaimChallenge(each->challengeData.id), GetParam() || !each->challengeData.is_premium);
        }
        Refresh();
        for (const auto& tier : std::vector(Tiers().milestones)) {
            if (tier.can_claim_base_reward && ClaimTier(tier.level, "base")) free.insert(tier.level);
            if (tier.can_claim_premium_reward && ClaimTier(tier.level, "premium")) premium.insert(tier.level);
        }
        if (!isLast) s_now = s_now + TimeSpan::FromDays(1);
    }
    const std::size_t tiers = Held().seasonStaticData->data.milestones.size();
    EXPECT_EQ(free.size(), tiers);
    EXPECT_EQ(std::set(free.begin(), free.end()).size(), tiers) << "each once";
    EXPECT_EQ(premium.size(), GetParam() ? tiers : 0);
    EXPECT_FALSE(ClaimTier(1, "base"));

    const std::string name = Held().seasonStaticData->data.name;
    const int coins = Held().GetCurrency("COIN");
    s_now = s_now + TimeSpan::FromDays(1); // while the game runs
    Refresh();
    EXPECT_NE(Held().seasonStaticData->data.name, name);
    EXPECT_EQ(SeasonManager::Instance().dt_endTime, DateTime(2026, 3, 26));
    EXPECT_EQ(Tiers().current_milestone, 1);
    EXPECT_FALSE(Held().playerProfileData.data.has_season_pass) << "each season has its own";
    EXPECT_TRUE(RunUntil([] { return LeagueSystemManager::Instance().m_myLeagueProgression.season_end_tier == 1; }))
        << "whose prize a letter shows";
    for (const auto& each : Manager().activeChallenges) EXPECT_TRUE(each->progress == 0 && !each->isCompleted);
    EXPECT_EQ(Held().GetCurrency("COIN"), coins);
    std::optional<InboxMessages> gifts;
    OzyXManager::instance->Inbox_Rewards_ListInboxMessages([&](const auto& list) { gifts = list; }, {}, "not_deleted",
                                                           1, "true");
    ASSERT_TRUE(RunUntil([&] { return gifts.has_value(); }));
    EXPECT_TRUE(std::ranges::any_of(gifts->results, [](const auto& gift) {
        return gift.id.starts_with("LEFT_BEHIND");
    })) << "what the last day earned";
}

INSTANTIATE_TEST_SUITE_P(Pass, SeasonRun, testing::Values(false, true));

} // namespace
