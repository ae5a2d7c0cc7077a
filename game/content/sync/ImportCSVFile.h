#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace OzyX {
enum class FileDownloadCheckPoint : int;
}

// Replaces the game's texts by synced ones: first by those on this machine, then by newly downloaded ones.
class ImportCSVFile : public engine::Component {
public:
    std::vector<std::string> WebServiceURL; // names of the files
    FIELDS(WebServiceURL)

    void OnStart() override;
    void HandleFileDownloadSuccess(OzyX::FileDownloadCheckPoint aCheckPoint);
    static void AddLocalizeFile(const std::string& aCSVfile);

private:
    void ImportAll() const;
};
