#include "GameData.h"

#include "HostComponent.h"
#include "OzyLog.h"

#include <algorithm>

namespace OzyX {

GameData& GameData::Instance() { return FindOrMake(instance, "OzyXGameData"); }

void GameData::SetServerTime(engine::DateTime time) {
    if (time == engine::DateTime()) return OzyLog::Log("Server Time Is Not Set");
    m_known = {time, engine::DateTime::UtcNow()};
}

// The date also counts while the machine sleeps, the steady clock also when the date is set back.
engine::DateTime GameData::GetServerTime() const {
    const std::chrono::duration<double> steady = std::chrono::steady_clock::now() - m_known.steady;
    return m_known.server +
           std::max(engine::DateTime::UtcNow() - m_known.machine, engine::TimeSpan::FromSeconds(steady.count()));
}

void GameData::SetVersionFileData(const std::string& json) {
    versionFileData = engine::FromJson<VersionFileData>(json).value_or(VersionFileData{});
}

OzyData GameData::GetOzyData() const {
    const bool isThere = masterConfigData && masterConfigData->ozyx_data && masterConfigData->ozyx_data->data;
    return isThere ? *masterConfigData->ozyx_data->data : OzyData{};
}

std::string GameData::GetGameSpecificData() const {
    if (!masterConfigData || !masterConfigData->ozyx_data) return "\"\"";
    return masterConfigData->game_data.value_or(engine::JsonText{}).text;
}

} // namespace OzyX
