#pragma once
#include "engine/core/DateTime.h"
#include "game/records/SeasonData.h"

#include <memory>

struct FetchUsersSeasonProgressionData;

// The current season, from its file.
class SeasonManager {
public:
    static SeasonManager& Instance();

    std::string m_seasonId;           // of the master configuration
    bool m_isProcessComplete = false; // start-up waits for it
    std::shared_ptr<const FetchSeasonStaticData> m_fetchSeasonStaticData;
    engine::DateTime dt_endTime; // UTC

    void SetSeason(const FetchSeasonStaticDataData& a_season, const std::string& a_seasonId);
    void Follow(const FetchUsersSeasonProgressionData& now); // into the next season
    void AskForNext();                                       // once it or the day is over; to be called every second
    std::string GetName() const;                             // a text's key
    engine::TimeSpan timeRemaining() const;                  // negative once it is over
    engine::TimeSpan GetTimeToWeek(int week) const;          // from 1; zero once it has begun

private:
    engine::DateTime m_day, m_askedDay; // of the last answer, and of the last question
    int m_pause = 0;                    // calls of AskForNext until it may ask again
};
