#pragma once
#include "Response.h"

namespace OzyX {

// Fetches the file that the master configuration names as the version file.
class VersionFileRequest {
public:
    VersionFileRequest& SetSubDirectory(const std::string& directory) { return subDirectory = directory, *this; }
    void Execute(Callback onResponse);

private:
    std::string subDirectory;
};

} // namespace OzyX
