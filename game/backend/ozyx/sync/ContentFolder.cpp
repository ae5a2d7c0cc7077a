#include "ContentFolder.h"

#include "engine/core/Log.h"
#include "engine/storage/Files.h"
#include "game/backend/ozyx/JsonHelper.h"

#include <algorithm>

using namespace engine;

namespace OzyX {

namespace {
constexpr const char* Index = "Index.txt";
constexpr const char* Arrived = "Arrived.txt"; // while it is there, its files are on their way into place
constexpr const char* Aside = "@#$$@###";      // ends the names of files that wait
} // namespace

void ContentFolder::Open(const std::string& folder, const std::string& carriedIndex) {
    m_folder = folder;
    const std::string path = GetPath(Index);
    m_index = JsonHelper::FromJson<FileData>(FileExists(path) ? ReadFile(path) : carriedIndex)
                  .value_or(std::vector<FileData>{});
    if (const auto arrived = JsonHelper::FromJson<PlacedFile>(ReadFile(GetPath(Arrived)))) Finish(*arrived);
}

bool ContentFolder::SetAside(const std::string& place, std::string_view bytes) const {
    return WriteFile(GetPath(place) + Aside, bytes);
}

void ContentFolder::PutInPlace(const std::vector<PlacedFile>& arrived) {
    if (arrived.empty()) return;
    if (WriteFile(GetPath(Arrived), JsonHelper::ToJson(arrived))) Finish(arrived);
    else LogWarning("New content cannot be written to " + m_folder);
}

// After a crash, steps may be done already. The index comes last, or old files would count as new ones.
void ContentFolder::Finish(const std::vector<PlacedFile>& arrived) {
    for (const auto& [file, place] : arrived) {
        const std::string path = GetPath(place);
        if (FileExists(path + Aside) && !MoveFile(path + Aside, path)) LogWarning(path + " cannot be replaced");
        else Learn(file);
    }
    if (WriteFile(GetPath(Index), JsonHelper::ToJson(m_index))) DeleteFile(GetPath(Arrived));
}

const FileData* ContentFolder::Find(std::string_view name) const {
    const auto found = std::ranges::find(m_index, name, &FileData::name);
    return found == m_index.end() ? nullptr : &*found;
}

void ContentFolder::Learn(const FileData& file) {
    const auto held = std::ranges::find(m_index, file.name, &FileData::name);
    if (held == m_index.end()) m_index.push_back(file);
    else held->ver = file.ver;
}

} // namespace OzyX
