#pragma once
// The second chain of start-up, beside the configuration's: logs in, joins what arrives in any order, and decides
// between the tutorial and the home screen.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace OzyX {
struct AuthenticationResponse;
}

class GameLaunchManager : public engine::Component {
public:
    // Switched on when what they need is in.
    std::vector<engine::Ref<engine::Object>> m_afterStaticData;
    engine::Maybe<engine::Object> m_raceChestManager;
    FIELDS(m_afterStaticData, m_raceChestManager)

    void OnCreate() override;
    void OnStart() override;

private:
    engine::Routine InitAllSDKs(); // the services of others that are told of each launch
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
    bool m_hasAskedForProfile = false, m_hasBuiltRoster = false; // each join goes on once
};
