#pragma once
// The player's downloaded bundles. Each lies there whole or not at all, and the older version until the manifest names
// the newer one: a game that is ended at any moment has one of them.
#include <string>

namespace BundleFolder {

// The file of a version. It does not depend on the host: the server may move without new downloads.
std::string FileOf(const std::string& address, int version);
std::string FreshFile(const std::string& file); // beside it, for a download
void DeleteFresh();                             // left by a game that was killed; call it before any download
void DeleteOthers(const std::string& address, int version);

} // namespace BundleFolder
