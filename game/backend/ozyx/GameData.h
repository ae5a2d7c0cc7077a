#pragma once
#include "MasterConfigResponseData.h"
#include "engine/core/Component.h"
#include "engine/core/DateTime.h"

#include <chrono>

namespace OzyX {

// What the library learnt in this run: the server's time and configuration.
class GameData : public engine::Component {
public:
    struct File {
        int id = 0;
        std::string fileNameWithExtention, sunDirectory;
        double version = 0;
        std::string Data;
        FIELDS(id, fileNameWithExtention, sunDirectory, version, Data)
    };
    struct VersionFileData {
        std::vector<File> files;
        FIELDS(files)
    };

    static GameData& Instance();
    void OnCreate() override { ClaimInstance(instance); }

    // The server's time, kept up by this machine's clock. Compare server dates with this, as the machine's date may be
    // wrong.
    static engine::DateTime ServerNow() { return Instance().GetServerTime(); }
    engine::DateTime GetServerTime() const;
    void SetServerTime(engine::DateTime time);

    void SetVersionFileData(const std::string& json);
    const VersionFileData& GetVersionFileData() const { return versionFileData; }
    void SetMasterConfigData(const MasterConfigResponseData::Data& data) { masterConfigData = data; }
    const std::optional<MasterConfigResponseData::Data>& GetMasterConfigData() const { return masterConfigData; }
    void SetBalancingFileGroup(const std::string& group) { balancingFileGroup = group; }
    const std::string& GetBalancingFileGroup() const { return balancingFileGroup; }
    OzyData GetOzyData() const;
    std::string GetGameSpecificData() const; // JSON

private:
    static inline engine::Ref<GameData> instance;
    VersionFileData versionFileData;
    std::optional<MasterConfigResponseData::Data> masterConfigData;
    std::string balancingFileGroup;

    struct Moment {
        engine::DateTime server = engine::DateTime::UtcNow(), machine = server;
        std::chrono::steady_clock::time_point steady = std::chrono::steady_clock::now();
    };
    Moment m_known; // when the server last told its time; the machine's until it has
};

} // namespace OzyX
