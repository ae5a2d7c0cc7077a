/*
 * Builds the parameter list of an event and passes it on to the analytics handler. LogEvent first
 * makes ParameterCount empty strings, then CommonParam fills places between 12 and 20 with the
 * player's state, and last the event's own values are moved in from the front. Places are counted
 * from one. How much of the common state is written depends on whether the profile has arrived and
 * whether the caller passed its own data.
 */
#include "Values.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/leagues/league/LeagueSystemManager.h"
#include "game/leagues/season/SeasonManager.h"
#include "game/progression/CharacterManager.h"
#include "game/reports/senders/Identity.h"
#include "game/shell/GameManager.h"
#include "game/shell/GlobalTimeManager.h"

#include <algorithm>
#include <iterator>

using OzyX::AnalyticsHandler::ParameterCount;

namespace {

// Without a GameManager, or without a superstar for the selected id, the reported player is
// written alone.
std::string WritePlayer() {
    std::string player = ReportedPlayer();
    if (!GameManager::instance) return player;
    if (const auto superstar =
            CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId))
        player += '|' + Parts(superstar->m_item_code, superstar->m_training_level);
    return player;
}

std::string WriteStanding(const BackendDataManager& data) {
    const PlayerProfileAPIData& profile = data.playerProfileData.data;
    const auto& season = data.usersSeasonProgression;
    // An empty text takes the milestone's position while there is no season progress, so the tier
    // name is still the fifth argument.
    return Parts(profile.scores.LEVEL, profile.has_season_pass, SeasonManager::Instance().m_seasonId,
                 season ? std::to_string(season->data.milestone_details.current_milestone) : std::string(),
                 LeagueSystemManager::Instance().GetCurrentTierName());
}

std::string WriteMoney(const GameItem& then) { return Pair(then.units, BackendDataManager::GetCurrency(then.id)); }

} // namespace

void AnalyticsHandlerHelper::CreateAndInitParameter(std::vector<std::string>& parameters) {
    parameters.assign(ParameterCount, "");
}

void AnalyticsHandlerHelper::CommonParam(std::vector<std::string>& parameters, const AnalyticsCommonData* commonData) {
    // Turns a place into an index, so param(12) is parameters[11]. at() throws if the list is too
    // short, so CreateAndInitParameter has to run first.
    const auto param = [&parameters](std::size_t number) -> std::string& { return parameters.at(number - 1); };
    // Filled before the check below, so events logged before the profile arrives still carry the
    // player.
    param(13) = WritePlayer();
    const auto& data = BackendDataManager::instance;
    if (!data || data->playerProfileData.data.id.empty()) return;
    const PlayerLevelDetails& scores = data->playerProfileData.data.scores;
    // Used when the caller passes no data, so that places 14, 15 and 17 still get the present
    // figures.
    const AnalyticsCommonData nothing;
    const AnalyticsCommonData& then = commonData ? *commonData : nothing;
    param(12) = WriteStanding(*data);
    param(14) = Parts(Pair(then.playerXP, scores.XP), WriteMoney(then.m_coinTypes), WriteMoney(then.m_gemsTypes));
    param(15) = Parts(Pair(then.playerFlags, scores.FLAGS), Pair(then.playerTrophy, scores.TROPHY));
    param(17) = Parts(then.GetRaceKeys(), then.GetCampaignEnergy());
    // Kits, metals and cases are written only for callers that pass data; for others places 16, 18
    // and 20 stay empty.
    if (!commonData) return;
    param(16) = Parts(then.GetEnhancerData(), then.GetTrainingData());
    param(18) = then.GetAbilityData();
    param(20) = then.GetRacecaseData();
}

engine::DateTime AnalyticsHandlerHelper::GetCurrentTime() { return GlobalTimeManager::GetCurrentDateTime(); }

// Compares a_type with the item's id. Order and duplicates are kept.
std::vector<GameItem> AnalyticsHandlerHelper::GetItemsOfType(const std::vector<GameItem>& a_input,
                                                             std::string_view a_type) {
    std::vector<GameItem> items;
    std::ranges::copy_if(a_input, std::back_inserter(items),
                         [a_type](const GameItem& item) { return item.id == a_type; });
    return items;
}

void AnalyticsHandlerHelper::LogEvent(OzyX::AnalyticsHandler::EventType type, std::vector<std::string> values,
                                      const AnalyticsCommonData* commonData) {
    std::vector<std::string> parameters;
    CreateAndInitParameter(parameters);
    CommonParam(parameters, commonData);
    // Runs after CommonParam, so a twelfth value would overwrite the common one in place 12. The
    // values must not outnumber ParameterCount, since the move doesn't check where the target
    // ends.
    std::ranges::move(values, parameters.begin());
    OzyX::AnalyticsHandler::LogEvent(type, std::move(parameters));
}
