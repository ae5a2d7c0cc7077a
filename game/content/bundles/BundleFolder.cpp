/*
 * Turns an address and a version into a file in the player's folder, and deletes what is left over
 * there.
 */
#include "BundleFolder.h"

#include "engine/network/Http.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <cctype>
#include <cstdint>

using namespace engine;

namespace {

std::string Folder() { return DataFolder() + "Bundles/"; }

// The address without its host, as a file's name; the version follows it.
std::string NameOf(const std::string& address) {
    const auto scheme = address.find("://");
    // The search starts behind the scheme, so that its slashes are not taken for the start of the
    // path. An address without a path is used whole.
    const auto path = address.find('/', scheme == address.npos ? 0 : scheme + 3);
    return EscapeUrl(path == address.npos ? address : address.substr(path + 1)) + ".";
}

bool IsNumber(std::string_view text) {
    return std::ranges::all_of(text, [](unsigned char letter) { return std::isdigit(letter); });
}

} // namespace

std::string BundleFolder::FileOf(const std::string& address, int version) {
    // Unsigned, so that version -1 becomes 4294967295 and IsNumber still sees only digits.
    return Folder() + NameOf(address) + std::to_string(static_cast<std::uint32_t>(version));
}

std::string BundleFolder::FreshFile(const std::string& file) {
    static int s_count = 0; // two may fetch the same
    return file + "." + std::to_string(++s_count) + ".part";
}

void BundleFolder::DeleteFresh() {
    for (const std::string& name : ListFiles(Folder(), ".part")) DeleteFile(Folder() + name);
}

void BundleFolder::DeleteOthers(const std::string& address, int version) {
    const std::string start = NameOf(address), kept = FileOf(address, version);
    // The dot at the end of start keeps neon from matching neonlights, and IsNumber spares the
    // files of running downloads: 3.1.part is not all digits.
    for (const std::string& name : ListFiles(Folder()))
        if (name.starts_with(start) && IsNumber(name.substr(start.size())) && Folder() + name != kept)
            DeleteFile(Folder() + name);
}
