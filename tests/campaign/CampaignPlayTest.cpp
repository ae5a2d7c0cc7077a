// Plays the whole campaign through the real service, by the game's own rules of what is open: every race can be
// reached and won, and everything that first wins promise arrives.
#include "game/backend/BackendDataManager.h"
#include "game/backend/OzyXManager.h"
#include "game/campaign/CampaignManager.h"
#include "game/campaign/EligibilityData.h"
#include "game/records/CampaignProgression.h"
#include "game/shell/GameManager.h"
#include "tests/shell/GameTest.h"

#include "engine/text/Text.h"

using namespace engine;

namespace {

using Difficulty = eCampaignDifficulty;
constexpr Difficulty Difficulties[] = {Difficulty::NORMAL, Difficulty::HARD, Difficulty::INSANE};

class CampaignPlay : public GameTest {
protected:
    CampaignManager& campaign() { return CampaignManager::Instance(); }

    void Select(const CampaignManager::CampaignRef& chosen) {
        bool isDone = false;
        campaign().OnSelectCampaignDone.Add(GameManager::instance.Get(), [&](const auto&) { isDone = true; });
        campaign().OnSelectCampaign.Raise(chosen);
        ASSERT_TRUE(RunUntil([&] { return isDone; }));
        campaign().OnSelectCampaignDone.Clear();
    }
    void Select(const CampaignManager::ActRef& act) {
        bool isDone = false;
        campaign().OnActSelectDone.Add(GameManager::instance.Get(), [&](const auto&) { isDone = true; });
        campaign().OnSelectAct.Raise(act);
        ASSERT_TRUE(RunUntil([&] { return isDone; }));
        campaign().OnActSelectDone.Clear();
    }
    // Restores the campaign energy at once, instead of waiting for hours.
    static void Sleep() {
        ChangeAccount(
            [](service::Account& account) { account.profile.energy.energy = account.profile.energy.max_energy; });
    }
    void Ride(const CampaignRaceData& race, Difficulty difficulty);
    void WinAll(Difficulty difficulty);

    std::set<std::string> m_won;
};

void CampaignPlay::Ride(const CampaignRaceData& race, Difficulty difficulty) {
    Sleep();
    const std::string& star = CharacterManager::Instance().OwnedSuperStars().front()->m_characterId;
    bool isOver = false;
    const auto fail = [&](int code) { ADD_FAILURE() << race.m_raceName << ": " << code, isOver = true; };
    const auto onEnd = [&](const auto& reply) {
        EXPECT_EQ(reply.m_data->m_oneTimeRewards, m_won.insert(ToName(difficulty) + " " + race.m_raceName).second);
        isOver = true;
    };
    const auto onStart = [&](const auto&) {
        OzyXManager::instance->Campaign_EndRace(onEnd, fail, true, race.m_isLastNode, false, 0);
    };
    OzyXManager::instance->Campaign_StartRace(
        onStart, fail, campaign().m_selectedCampaign->m_campaign_id, campaign().m_selectedAct->m_act_id,
        campaign().m_selectedChapter->m_chapterId, std::to_string(race.m_raceId), Lower(ToName(difficulty)), star);
    ASSERT_TRUE(RunUntil([&] { return isOver; }));
    Select(campaign().GetCampaignData(campaign().m_selectedCampaign->m_campaign_id));
}

// Prefers races that were never won. Winning the last one starts the map again.
void CampaignPlay::WinAll(Difficulty difficulty) {
    const auto chapter = campaign().m_selectedChapter;
    const auto act = campaign().m_selectedAct;
    auto& races = chapter->GetRaces(difficulty);
    for (std::size_t round = 0; round < 3 * races.size(); ++round) {
        campaign().m_selectedAct = act;
        campaign().OnSelectChapter.Raise(chapter);
        const auto isWon = [](const CampaignRaceData& race) {
            return race.m_actualStatus == eCampaighRaceStstus::COMPLETED;
        };
        if (std::ranges::all_of(races, isWon)) return;
        const CampaignRaceData* next = nullptr;
        for (const CampaignRaceData& race : races)
            if (race.m_currentStatus == eCampaighRaceStstus::ACTIVE && (!next || isWon(*next))) next = &race;
        ASSERT_TRUE(next) << "nothing is open";
        Ride(*next, difficulty);
    }
    FAIL() << chapter->m_chapterId << " " << ToName(difficulty) << " has races that never open";
}

} // namespace

TEST_F(CampaignPlay, AllIsReachable) {
    GoHome();
    std::size_t total = 0;
    for (const auto& chosen : campaign().m_campaignList) {
        if (chosen->m_acts.empty()) continue; // coming soon
        EligibilityData entry;
        entry.BuildElegibility(chosen->m_entry_condition);
        entry.ValidateEligibility();
        EXPECT_FALSE(entry.GetEligibleSuperStars().empty()) << chosen->m_campaign_id << " is closed to a new player";
        Select(chosen);
        for (ActData& data : chosen->m_acts) {
            ASSERT_FALSE(data.m_isLocked) << data.m_act_id;
            const CampaignManager::ActRef act(chosen, &data);
            for (std::size_t i = 0; i < data.m_chapters.size(); ++i) {
                Select(act);
                const auto chapters = data.GetChapters();
                ASSERT_EQ(chapters.size(), data.m_chapters.size());
                const auto& chapter = chapters[i].second;
                ASSERT_FALSE(chapter->m_isLocked) << chapter->m_chapterId;
                campaign().OnSelectChapter.Raise(chapter);
                for (const Difficulty difficulty : Difficulties) {
                    ASSERT_NO_FATAL_FAILURE(WinAll(difficulty));
                    EXPECT_TRUE(chapter->m_progression->IsDifficultyCompleted(difficulty));
                    total += chapter->GetRaces(difficulty).size();
                }
            }
            EXPECT_TRUE(campaign().GetProgression_Act(chosen->m_campaign_id, data.m_act_id)->m_isActCompleted);
        }
    }
    EXPECT_EQ(m_won.size(), total);
    EXPECT_GT(total, 0u);
}
