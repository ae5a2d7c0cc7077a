#pragma once
// The first step of start-up: waits for the network, fetches the master configuration, and goes on unless maintenance
// or a forced update stops the player.
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "game/content/MasterConfig.h"

class DataInitializer : public engine::Component {
public:
    static inline engine::Ref<DataInitializer> Instance;
    static inline engine::Event<> OnMasterConfigDownloaded; // raised when the player may go on

    std::string m_heldFolder = "content/"; // in the game's folder: the build's copies of server files
    FIELDS(m_heldFolder)

    int m_reFetchAttempt = 0; // failed fetches
    bool m_isMasterDownloaded = false;
    NewMasterConfig::MasterConfig m_masterConfig;         // as last received
    NewMasterConfig::MasterConfig m_masterConfigSaveData; // the one in use: first the build's, then the fetched one

    const NewMasterConfig::MasterConfig& GetMasterConfig() const { return m_masterConfigSaveData; }
    std::string ReadHeldFile(const std::string& name) const;

    void OnCreate() override;
    void OnStart() override;

private:
    engine::Routine WaitForNetwork();
    void ShowTimeOut();
    void MasterConfigAPI();
    void OnSuccess(NewMasterConfig::MasterConfig a_masterConfig);
    void OnFail(int a_errorCode);
    void CompareSaveData();
};
