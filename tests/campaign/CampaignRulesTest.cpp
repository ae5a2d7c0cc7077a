// Which acts, chapters and races are open, and who may ride: the rules alone.
#include "game/campaign/CampaignManager.h"

#include "engine/core/World.h"

#include <gtest/gtest.h>

namespace {

using Status = eCampaighRaceStstus;

CampaignRaceData Race(int id, std::vector<int> followers) {
    CampaignRaceData race;
    race.m_raceId = id;
    race.m_isLastNode = followers.empty();
    race.m_proceedingRaces = std::move(followers);
    return race;
}

std::shared_ptr<CampaignChapterData> Chapter(const std::string& id, bool isPremium = false) {
    auto chapter = std::make_shared<CampaignChapterData>();
    chapter->m_chapterId = id;
    chapter->m_isPremium = isPremium;
    // 1 leads to 2 and 3, both to 4.
    chapter->m_normal_mode = {Race(1, {2, 3}), Race(2, {4}), Race(3, {4}), Race(4, {})};
    chapter->m_hardMode = chapter->m_insaneMode = chapter->m_normal_mode;
    return chapter;
}

CampaignChapterProgressionData Progress(const std::string& id, bool isCompleted, std::vector<int> won = {},
                                        int lastWon = -1) {
    CampaignChapterProgressionData progress;
    progress.m_chapterId = id;
    progress.m_isCompleted = isCompleted;
    progress.m_normal.completed_races = std::move(won);
    progress.m_normal.last_won = progress.m_normal.last_played = lastWon;
    return progress;
}

std::string Letters(const std::vector<CampaignRaceData>& races) { // None, Active, Completed
    std::string text;
    for (const CampaignRaceData& race : races)
        text += race.m_currentStatus == Status::ACTIVE ? 'A' : race.m_currentStatus == Status::COMPLETED ? 'C' : '-';
    return text;
}

class CampaignRules : public testing::Test {
protected:
    void SetProgress(const std::vector<CampaignActProgressionData>& acts) {
        CampaignManager::Instance().UpdateProgression_Campaign({"ROAD", acts});
    }
    engine::World m_world; // a run of its own
};

} // namespace

TEST_F(CampaignRules, RacesFollowTheOneThatWasWonLast) {
    struct Case {
        std::vector<int> won;
        int lastWon;
        const char *normal, *hard;
    };
    for (const Case& test :
         {Case{{}, -1, "A---", "----"}, Case{{1}, 1, "CAA-", "----"}, Case{{1, 2}, 2, "CC-A", "----"},
          Case{{1, 2, 4}, 4, "AC-C", "A---"}, Case{{1, 2, 4}, 1, "CAAC", "A---"}}) {
        const auto chapter = Chapter("ONE");
        SetProgress({{"ACT", {Progress("ONE", false, test.won, test.lastWon)}, false}});
        chapter->AssignRaceStatus();
        EXPECT_EQ(Letters(chapter->m_normal_mode), test.normal) << test.lastWon;
        EXPECT_EQ(Letters(chapter->m_hardMode), test.hard) << test.lastWon;
    }
    const auto untouched = Chapter("TWO");
    untouched->AssignRaceStatus();
    EXPECT_EQ(Letters(untouched->m_normal_mode), "A---");
}

TEST_F(CampaignRules, ChaptersOpenOneByOneWhateverTheOrderOfTheirArrival) {
    ActData act;
    act.m_chapters = {"1", "2", "3", "4"};
    for (const char* id : {"3", "4", "1", "2"}) act.m_chapterDict[id] = Chapter(id, std::string(id) == "2");
    const auto open = [&act] {
        act.AssignChapterStatus();
        std::string text;
        for (const auto& [number, chapter] : act.GetChapters())
            if (!chapter->m_isLocked) text += std::to_string(number);
        return text;
    };
    EXPECT_EQ(open(), "1");
    SetProgress({{"ACT", {Progress("1", true)}, false}});
    EXPECT_EQ(open(), "123"); // race 2 is premium and blocks nothing
    SetProgress({{"ACT", {Progress("1", true), Progress("3", true)}, false}});
    EXPECT_EQ(open(), "1234");
    EXPECT_TRUE(act.m_chapterDict.At("4")->m_isLastChapter);
}

TEST_F(CampaignRules, AnActOpensBehindACompletedOne) {
    CampaignData campaign;
    campaign.m_campaign_id = "ROAD";
    campaign.m_acts.resize(3);
    for (std::size_t i = 0; i < 3; ++i) campaign.m_acts[i].m_act_id = std::to_string(i + 1);
    const auto open = [&campaign] {
        campaign.AssignActStatus();
        std::string text;
        for (const ActData& act : campaign.m_acts)
            if (!act.m_isLocked) text += act.m_act_id;
        return text;
    };
    EXPECT_EQ(open(), "1");
    SetProgress({{"1", {}, true}});
    EXPECT_EQ(open(), "12");
    SetProgress({{"1", {}, true}, {"2", {}, false}});
    EXPECT_EQ(open(), "12");
}

TEST_F(CampaignRules, ConditionsKeepOutWhomTheyMean) {
    const Candidate rider{.power_level = 500,
                          .star_level = 2,
                          .training_level = 7,
                          .quality_level = 3,
                          .player_level = 10,
                          .character_class = "CHARACTER_GIANT",
                          .char_id = "MORTVALE_STAR_2",
                          .char_name = "MORTVALE",
                          .is_male = true};
    struct Case {
        const char *kind, *value;
        std::optional<bool> isMet;
    };
    for (const Case& test : {Case{"power_level", "500", true},
                             {"power_level", "501", false},
                             {"power_level", "abc", false},
                             {"power_level", "-1", false},
                             {"power_level", "-5", true},
                             {"star_level", "2", true},
                             {"star_level", "1", false},
                             {"min_star_level", "1", true},
                             {"character_class", "CHARACTER_GIANT", true},
                             {"training_level", "8", false},
                             {"quality_level", "3", true},
                             {"ability_level", "99", true},
                             {"char_id", "MORTVALE_STAR_1", false},
                             {"char_name", "MORTVALE", true},
                             {"gender", "male", true},
                             {"gender", "Male", false},
                             {"player_level", "99", false},
                             {"season_pass", "", {}},
                             {"of_next_year", "1", {}}})
        EXPECT_EQ(IsMet({test.kind, test.value}, rider), test.isMet) << test.kind << " " << test.value;
}

TEST_F(CampaignRules, TheOpenedWayIsShownOnce) {
    CampaignManager& campaign = CampaignManager::Instance();
    campaign.m_selectedCampaign = std::make_shared<CampaignData>();
    campaign.m_selectedCampaign->m_campaign_id = "ROAD";
    campaign.m_selectedAct = std::make_shared<ActData>();
    campaign.m_selectedAct->m_act_id = "ACT";
    campaign.m_selectedChapter = Chapter("ONE");
    campaign.m_selectedDifficultyType = eCampaignDifficulty::HARD;
    campaign.SaveTransitionData("1");
    EXPECT_TRUE(campaign.CanPlayTransitionAnimation("2"));
    EXPECT_FALSE(campaign.CanPlayTransitionAnimation("1")) << "nothing opened";
    campaign.m_selectedDifficultyType = eCampaignDifficulty::NORMAL;
    EXPECT_FALSE(campaign.CanPlayTransitionAnimation("2")) << "another map";
    campaign.m_selectedDifficultyType = eCampaignDifficulty::HARD;
    campaign.ClearTransitionData();
    EXPECT_FALSE(campaign.CanPlayTransitionAnimation("2"));
}
