#pragma once
// The root of the race scene: loads the chosen track beside it, has the race set up, and keeps the loading screen
// until every racer is ready.
#include "engine/core/Fields.h"
#include "engine/core/Object.h"

class AllVehicleManager;
class EnvironmentManager;

class InGameSceneManager : public engine::Component {
public:
    static inline engine::Ref<InGameSceneManager> Instance;

    void LoadEnvironmentScene();
    void ArenaLoadingDone(EnvironmentManager& environmentManager); // the track reports itself
    void DisableAllVehicleManager();                               // the player leaves the race

    engine::Ref<AllVehicleManager> m_allVehicleManager;
    engine::Maybe<engine::Object> m_loadingScene, m_uiObject;
    engine::Maybe<engine::Object> m_2dBg_1; // the background of screens that hide the race
    FIELDS(m_allVehicleManager, m_loadingScene, m_uiObject, m_2dBg_1)

    void OnCreate() override;
    void OnEnable() override;

private:
    void GameLoaded();
    void CountDownComplete();
    void SayWhatItWaitsFor();
    void GiveUp(const std::string& reason);
    engine::Routine LoadTrack();
};
