/*
 * Declares a test that runs the start's requests by itself and offers the others as buttons. Begin
 * starts the chain with GetMasterConfig once the base class has waited for the network. The
 * methods that take ids do the sending, and the short ones without arguments fill in those ids
 * from the two text inputs. Replies end up in the public records, which hold their defaults until
 * then.
 */
#pragma once
// Sends the requests of the game's start (configuration, login, leagues), and others by button.
//     ./play --scene ParseUtility
#include "Harness.h"
#include "engine/core/Fields.h"
#include "engine/interface/Elements.h"
#include "game/content/MasterConfig.h"
#include "game/records/ApiResponses.h"
#include "game/records/CharacterTables.h"
#include "game/records/CharactersURLList.h"
#include "game/records/NewLeagueSystem.h"

namespace OzyX {
// Names are enough for the declarations below. A source file that calls Ask needs the full
// QueryParam, since it builds the vector.
struct QueryParam;
struct Response;
} // namespace OzyX

namespace NewMasterConfig {

class ParseUtility : public Harness {
public:
    engine::Ref<engine::TextInput> m_superStar, m_detail; // ids; m_detail is an ability, a kind of upgrade or a season
    FIELDS(m_superStar, m_detail)
    HANDLERS(GetMasterConfig, Authenticate, Quality, Train, Ability, Stats, CurrentLeaguesDetails, AllLeaguesDetails,
             Season, SeasonListDetails, Leaderboard, UpdateLeague, TrainAgainAndAgain)

    void GetMasterConfig();
    void DownloadDependantFiles(const std::string& tName);
    // Needs mMasterConfig, against whose file names tName is compared; a name not found there is
    // ignored.
    void ParceData(const std::string& tJsonData, const std::string& tName);
    void Authenticate();
    void UpgradeSuperstarQuality(const std::string& tSuperStarId);
    void TrainACharacter(const std::string& tSuperStarId);
    void UpgradeSuperstarAbility(const std::string& tSuperStarId, const std::string& tAbilityId);
    void GetStatsInfoForUpgrade(const std::string& tSuperStarId, const std::string& tUpgradeType);
    void CurrentLeaguesDetails();
    void AllLeaguesDetails();
    void SeasonDetails(const std::string& a_param);
    void SeasonListDetails();
    void Leaderboard();
    void UpdateLeague() {} // there is nothing to update
    // Trains one fixed id several times; it does not read m_superStar.
    engine::Routine Delay();

    // The handlers read the inputs at the moment of the press and pass the text on unchecked, even
    // if it is empty.
    void Quality() { UpgradeSuperstarQuality(m_superStar->m_text); }
    void Train() { TrainACharacter(m_superStar->m_text); }
    void Ability() { UpgradeSuperstarAbility(m_superStar->m_text, m_detail->m_text); }
    void Stats() { GetStatsInfoForUpgrade(m_superStar->m_text, m_detail->m_text); }
    void Season() { SeasonDetails(m_detail->m_text); }
    void TrainAgainAndAgain() { StartRoutine(Delay()); }

    // Names the files for the four records below it, so it has to be filled before them.
    MasterConfig mMasterConfig;
    CharacterTranningUpgrade mCharacterTranningUpgrade;
    CharacterQualityUpgrade mCharacterQualityUpgrade;
    CharacterAbilityUpgrade mCharacterAbilityUpgrade;
    CharacterConfig mCharacterConfig;
    // One element for each superstar's file that arrived, in the order of arrival. It grows with
    // each run of the configuration, as nothing empties it.
    std::vector<CharacterUpgrade> mCharacterUpgrade;
    SuperStarUpgradeResponce mUpgradeSuperstarQuality, mTrainACharacter, mUpgradeSuperstarAbility;
    NewLeagueSystem::CurrentLeaguesDetails details;
    NewLeagueSystem::Leaderboard lb;

private:
    void Begin() override { GetMasterConfig(); }
    engine::Routine LoadLeagues();
    // Calls take with an empty text on failure.
    void GetFile(const std::string& name, std::function<void(const std::string& json)> take);
    // Unlike GetFile, calls take only on success; it may be left out if the answer is just to be
    // logged.
    void Ask(const std::string& event, std::vector<std::string> attributes, std::vector<OzyX::QueryParam> query,
             std::function<void(const std::string& json)> take = {});
    void Report(const std::string& what, const OzyX::Response& response) const;
};

} // namespace NewMasterConfig
