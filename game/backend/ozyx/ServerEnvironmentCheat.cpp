#include "ServerEnvironmentCheat.h"

#include "engine/storage/Preferences.h"

namespace OzyX {

using engine::Preferences;

bool ServerEnvironmentCheat::IsCheatEnvironmentEnabled() {
    return Preferences::Get().Has(cheatProductionKey) && Preferences::Get().Has(cheatStagingKey);
}

int ServerEnvironmentCheat::GetCheatHost() { return Preferences::Get().GetInt(cheatProductionKey, 1); }
int ServerEnvironmentCheat::GetCheatAppType() { return Preferences::Get().GetInt(cheatStagingKey, 0); }

void ServerEnvironmentCheat::SetCheatEnvironment(int environment, int appType) {
    Preferences::Get().SetInt(cheatProductionKey, environment);
    Preferences::Get().SetInt(cheatStagingKey, appType);
}

} // namespace OzyX
