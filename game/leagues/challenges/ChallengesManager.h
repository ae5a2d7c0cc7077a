#pragma once
// The player's challenges of today and of the weeks so far: they advance in races and in the menus, and each advance
// goes to the server.
#include "engine/core/Component.h"
#include "engine/core/DateTime.h"
#include "game/progression/ChallengeId.h"
#include "game/records/SeasonData.h"
#include "game/records/UsersChallengeProgression.h"

#include <memory>

class InGameChallenges;

struct Challenge {
    FetchSeasonStaticDataChallenge challengeData;
    int week = 0; // of the season, from 1; 0 for one of today's
    bool isCompleted = false, isClaimed = false;
    float progress = 0;           // may go beyond the target
    float progressDifference = 0; // by the last change

    void SetProgress(float value);
    float GetTarget() const;
    bool CanBeCollected() const; // some need the season pass
};

class ChallengesManager : public engine::Component {
public:
    static inline engine::Ref<ChallengesManager> Instance;

    std::vector<std::shared_ptr<Challenge>> activeChallenges; // today's come first
    // Advanced in the last race or in menus since, with the progress before. What began at 0 is missing.
    std::vector<std::pair<std::shared_ptr<Challenge>, float>> challengeProgressDifference;

    void UpdateChallengeData(const InGameChallenges& aInGameChallenges); // a race is over: one request for all
    void UpdateMenuChallenges(CHALLENGE_ID individualChallengeIdToUpdate, float amount = 1); // one request each
    static void CountInMenu(CHALLENGE_ID kind, float amount = 1); // the same, also without an Instance

    std::shared_ptr<Challenge> GetActiveChallengeDetails(std::string_view challengeId) const;

    bool HasAdvanced(const std::shared_ptr<Challenge>& challenge) const; // see challengeProgressDifference

    void OnCreate() override;

private:
    void FollowSeason();
    void TakeProgression(const std::string&);
    void ForgetSeason();
    void LeaveOldSeason();
    void Init();
    void UpdateChallengesProgressionAsPerServer();
    using Batch = std::vector<UsersChallengeProgression>;
    struct Unsent { // as it is stored
        std::string player;
        engine::DateTime season_end;
        Batch reports;
        FIELDS(player, season_end, reports)
    };
    void AppendProgress(const std::shared_ptr<Challenge>& aChallenge, float aProgress, Batch& ucp);
    void Send(const Batch& ucp);
    void KeepUnsent(const Batch& ucp, int code);
    void ReadUnsent();
    void OnSuccessChallengeUpdate() const;

    engine::DateTime m_seasonEnd; // of the season of activeChallenges; none until the next one is known
    Batch m_unsent;               // reports that did not reach the server
};
