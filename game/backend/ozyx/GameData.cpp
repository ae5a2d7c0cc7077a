#include "GameData.h"

#include "HostComponent.h"
#include "OzyLog.h"

namespace OzyX {

GameData& GameData::Instance() { return FindOrMake(instance, "OzyXGameData"); }

void GameData::SetServerTime(engine::DateTime time) {
    if (time == engine::DateTime()) return OzyLog::Log("Server Time Is Not Set");
    m_serverLead = time - engine::DateTime::UtcNow();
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
