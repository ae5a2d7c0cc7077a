#pragma once
// The player's downloaded bundles. Each lies there whole or not at all, and the older version until the manifest names
// the newer one: a game that is ended at any moment has one of them.
#include <string>

namespace BundleFolder {

// Where a version lies. Its server may move without everything coming anew: the host doesn't count.
std::string FileOf(const std::string& address, int version);
std::string FreshFile(const std::string& file); // beside it, for what comes
void DeleteFresh();                             // left by a game that was ended; while nothing is under way
void DeleteOthers(const std::string& address, int version);

} // namespace BundleFolder
