#include "GameData.h"

#include "HostComponent.h"
#include "OzyLog.h"

namespace OzyX {

GameData& GameData::Instance() { return FindOrMake(instance, "OzyXGameData"); }

namespace {
engine::TimeSpan RunningTime() { return engine::TimeSpan::FromSeconds(engine::World::Get().m_realTime); }
} // namespace

engine::DateTime GameData::GetServerTime() const { return serverTime + RunningTime(); }

void GameData::SetServerTime(engine::DateTime time) {
    serverTime = time - RunningTime();
    if (serverTime >= engine::DateTime()) return;
    OzyLog::Log("Server Time Is Not Set");
    serverTime = engine::DateTime::UtcNow();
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
