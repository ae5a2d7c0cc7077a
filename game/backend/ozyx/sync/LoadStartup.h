#pragma once
#include "FileDownloadCheckPoint.h"
#include "engine/core/Component.h"

namespace OzyX {

// Starts the game once the launch's files are there, for a start that shows the newest content from its first moment.
class LoadStartup : public engine::Component {
public:
    void OnStart() override;

private:
    void OnFilesReady(FileDownloadCheckPoint checkPoint);
};

} // namespace OzyX
