#pragma once
#include "game/backend/ozyx/sync/ContentFiles.h"

// The game's own files: the texts of new content.
class FileManager : public OzyX::ContentFiles {
public:
    static inline engine::Ref<FileManager> Instance;
    FileManager() { _VersionString = "1.0.1"; }

    void OnCreate() override;

private:
    void OnHandleFileSetSuccess(OzyX::ContentDownloads& downloads) override;
};
