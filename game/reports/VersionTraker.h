#pragma once
// Which version the player had before, and whether this is the first launch ever.
#include <string>

class VersionTraker {
public:
    static VersionTraker& pInstance(); // looks at the versions when first asked for

    std::string m_PreviousVer, m_CurrentVer; // "NA" for none
    bool pIsFirstLaunch = false;
    bool pIsGameVerUpdated = false;
    bool pIsInitalize = false;

    void Init();             // once the server-side preferences are in
    static bool HasLooked(); // whether Init has run; pInstance would run it

private:
    void GameVersionUpdated(const std::string& newVer);
    void GameLaunch(bool isFirstLaunch);
};
