#pragma once

namespace OzyX {

// A developer build may choose the backend by two stored preferences.
struct ServerEnvironmentCheat {
    static constexpr const char* cheatProductionKey = "cheatProductionKey"; // holds an Environment
    static constexpr const char* cheatStagingKey = "cheatStagingKey";       // holds an AppType

    static bool IsCheatEnvironmentEnabled();
    static int GetCheatHost();
    static int GetCheatAppType();
    static void SetCheatEnvironment(int environment, int appType);
};

} // namespace OzyX
