#pragma once
// The other half of start-up, beside GameConfigHandler: logs in, waits for data in any order, and starts the tutorial
// or the home screen.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace OzyX {
struct AuthenticationResponse;
}

class GameLaunchManager : public engine::Component {
public:
    // Activated when the data they need has arrived.
    std::vector<engine::Ref<engine::Object>> m_afterStaticData;
    engine::Maybe<engine::Object> m_raceChestManager;
    FIELDS(m_afterStaticData, m_raceChestManager)

    void OnCreate() override;
    void OnStart() override;

private:
    engine::Routine InitAllSDKs(); // external services (analytics, achievements, social network)
    engine::Routine Launch();
    void ShowTimeOut();
    void LogIn();
    void AskForInventory();
    void AskForProfile();
    void TryAgain(void (GameLaunchManager::*step)(), int code = 0);
    void OnAuthenticateSuccess(const OzyX::AuthenticationResponse& response, bool isSuccess);
    void OnStaticDataDownloaded();
    void OnPlayerInventoryDownloaded();
    void OnServerPlayerPrefComplete();
    void OnPlayerProfileDownloaded();
    engine::Routine Finish();
    void StaticAndAuthenticationDone();
    void StaticDependantProgressionAPI();
    void LoadMainMenu();
    void PlayCrowdMusic();

    bool m_isAuthenticationDone = false, m_isStaticDataDone = false, m_isProgressionDone = false;
    bool m_isServerPlayerPrefDone = false;
    bool m_hasAskedForProfile = false, m_hasBuiltRoster = false; // each happens once
};
