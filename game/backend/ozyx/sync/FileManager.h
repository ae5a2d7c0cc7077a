#pragma once
#include "ContentFiles.h"

namespace OzyX {

// The library's files: those that GameBalancingSettings names, and pictures that the content names.
class FileManager : public ContentFiles {
public:
    static inline engine::Ref<FileManager> Instance;
    FileManager() { _VersionString = "1.0.11"; }

    void OnCreate() override;

private:
    void OnHandleFileSetSuccess(ContentDownloads& downloads) override;
};

} // namespace OzyX
