#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace OzyX {
enum class FileDownloadCheckPoint : int;
}

// Puts the synced texts over those of this game's version: at the start the held ones, then what has changed since.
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
