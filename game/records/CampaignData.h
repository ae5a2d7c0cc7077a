#pragma once
// The campaign as the content server describes it: campaigns with acts, acts with chapters, and for each
// difficulty of a chapter a map of races.
#include "CampaignProgression.h"
#include "Eligibility.h"
#include "RewardItem.h"
#include "StaticFile.h"
#include "SuperStarDetails.h"
#include "TrackData.h"
#include "engine/core/Json.h"
#include "engine/core/Names.h"

NAMED_ENUM(eCampaighRaceStstus, NONE, LOCKED, ACTIVE, COMPLETED, MAX)
struct CampaignRaceRewardsData {
    RewardItem m_oneTimeRewards; // of the first win
    RewardItem m_possibleRewards;
    int m_xpReward = 0;
    FIELDS(("one_time_rewards", m_oneTimeRewards), ("possible_rewards", m_possibleRewards), ("xp_reward", m_xpReward))
};

struct CampaignRaceData {
    int m_raceId = 0; // unique within its map
    TrackData m_trackDetails;
    std::vector<SuperStarDetails> opponents;
    CampaignRaceRewardsData m_rewards;
    std::optional<std::vector<EligibilityItem>> m_race_entry_condition; // absent: everybody may race; empty: nobody
    std::string m_raceName;
    std::string m_raceImg;
    std::string m_raceMode;
    std::string m_raceType;
    int m_totalOpponents = 0;
    int m_aiDifficulty = 0;
    std::string m_preMatchNarration;
    std::string m_postMatchNarration;
    std::vector<int> m_proceedingRaces; // that a win opens
    std::vector<float> m_nodePosition;  // column, row
    bool m_isLastNode = false;          // a win completes the difficulty
    int m_energy_cost = 0;
    eCampaighRaceStstus m_actualStatus = eCampaighRaceStstus::NONE;  // from the progression
    eCampaighRaceStstus m_currentStatus = eCampaighRaceStstus::NONE; // shown on the map
    FIELDS(("race_id", m_raceId), ("track_details", m_trackDetails), opponents, ("rewards", m_rewards),
           ("race_entry_condition", m_race_entry_condition), ("race_name", m_raceName), ("race_img", m_raceImg),
           ("race_mode", m_raceMode), ("race_type", m_raceType), ("total_opponents", m_totalOpponents),
           ("ai_difficulty", m_aiDifficulty), ("pre_match_narration", m_preMatchNarration),
           ("post_match_narration", m_postMatchNarration), ("proceeding_races", m_proceedingRaces),
           ("node_position", m_nodePosition), ("is_last_node", m_isLastNode), ("energy_cost", m_energy_cost),
           m_actualStatus, m_currentStatus)
};

struct CampaignChapterData {
    std::string m_chapterId; // unique across all campaigns
    std::string m_chapterName;
    std::string chapterImg;
    bool m_isPremium = false;
    engine::JsonText m_previousChapter;
    std::vector<CampaignRaceData> m_normal_mode;
    std::vector<CampaignRaceData> m_hardMode;
    std::vector<CampaignRaceData> m_insaneMode;
    bool m_isLocked = true;
    bool m_isFirstChapter = false;
    bool m_isLastChapter = false;
    std::optional<int> m_storedDifficulty; // in stored files only: the last played one when the file was fetched
    FIELDS(("chapter_id", m_chapterId), ("chapter_name", m_chapterName), ("chapter_img", chapterImg),
           ("is_premium", m_isPremium), ("previous_chapter", m_previousChapter), ("normal_mode", m_normal_mode),
           ("hard_mode", m_hardMode), ("insane_mode", m_insaneMode), m_isLocked, m_isFirstChapter, m_isLastChapter,
           ("LastPlayed_Difficulty", m_storedDifficulty))

    std::shared_ptr<CampaignChapterProgressionData> m_progression; // none until something was ridden here

    std::vector<CampaignRaceData>& GetRaces(eCampaignDifficulty difficulty);
    void AssignRaceStatus(); // what the map shows of each race, by the player's progression
    static CampaignRaceData* FindFirstRace(std::vector<CampaignRaceData>& races);
    static CampaignRaceData* FindRaceById(std::vector<CampaignRaceData>& races, int id);
    int GetLastPlayed_Difficulty() const; // an eCampaignDifficulty, kept in the preferences
    void SetLastPlayed_Difficulty(int a_difficulty) const;

private:
    static void AssignRaceStatus_Difficulty(std::vector<CampaignRaceData>& races,
                                            CampaignDifficultyProgressionData& progress);
    static void UnlockNextRace(std::vector<CampaignRaceData>& races, const CampaignRaceData& won);
};

struct ActData {
    std::string m_act_id;
    std::string m_act_name;
    std::string m_act_desc;
    std::string m_act_img;
    std::vector<std::string> m_chapters; // ids, in the order of play
    bool m_isLocked = true;
    bool m_isFirstAct = false;
    bool m_isLastAct = false;
    engine::Table<std::shared_ptr<CampaignChapterData>> m_chapterDict; // those that are loaded
    FIELDS(("act_id", m_act_id), ("act_name", m_act_name), ("act_desc", m_act_desc), ("act_img", m_act_img),
           ("chapters", m_chapters))

    // The loaded ones in the order of play, with their numbers, from 1.
    std::vector<std::pair<int, std::shared_ptr<CampaignChapterData>>> GetChapters() const;
    void AssignChapterStatus(); // locks and unlocks them by the player's progression
    std::string GetLastPlayed_Chapter() const;
    void SetLastPlayed_Chapter(const std::string& a_chapterId) const;
};

struct CampaignData {
    std::string m_campaign_id;
    std::string m_name;
    std::string m_description;
    std::string m_img_url;
    bool m_is_active = false;
    std::vector<ActData> m_acts;
    std::vector<EligibilityItem> m_entry_condition; // without one the campaign stays locked
    FIELDS(("campaign_id", m_campaign_id), ("name", m_name), ("description", m_description), ("img_url", m_img_url),
           ("is_active", m_is_active), ("acts", m_acts), ("entry_condition", m_entry_condition))

    ActData* GetActData(std::string_view a_actId);
    void AssignActStatus(); // locks and unlocks the acts by the player's progression
    std::string GetLastPlayed_Act() const;
    void SetLastPlayed_Act(const std::string& a_actId) const;
};

namespace ApiResponse {
using CampaignJsonData = StaticFile<std::vector<CampaignData>>;
using CampaignChapterJson = StaticFile<CampaignChapterData>;
} // namespace ApiResponse
