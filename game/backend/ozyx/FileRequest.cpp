#include "FileRequest.h"

#include "OzyXSetting.h"
#include "PublicEventRequest.h"
#include "ResopnseCode.h"
#include "engine/core/Log.h"
#include "engine/storage/Files.h"
#include "engine/text/Text.h"

#include <algorithm>

using namespace engine;

namespace OzyX {

namespace {

const GameData::File* FindEntry(const std::string& fileName) {
    const auto& files = GameData::Instance().GetVersionFileData().files;
    const auto found = std::ranges::find(files, fileName, &GameData::File::fileNameWithExtention);
    return found == files.end() ? nullptr : &*found;
}

bool IsVersionFileIn() { return !GameData::Instance().GetVersionFileData().files.empty(); }

// The same path on the server and on this machine.
std::string PathOf(const GameData::File& entry) {
    std::string path;
    for (const std::string& part :
         {GameData::Instance().GetBalancingFileGroup(), entry.sunDirectory, entry.fileNameWithExtention})
        path += (path.empty() || path.ends_with('/') || part.empty() ? "" : "/") + part;
    return path;
}

std::string OnOneLine(std::string text) {
    std::erase_if(text, [](char letter) { return letter == '\n' || letter == '\r'; });
    return Trim(text);
}

// For downloads only: the version file that names them comes from outside and must not reach other files.
std::string HeldPathOf(const GameData::File& entry) { return DataFolder() + "GameFiles/" + PathOf(entry); }

void SaveFileToLocal(GameData::File file, const std::string& jsonData) {
    if (!FromJson<JsonText>(jsonData)) return LogWarning(file.fileNameWithExtention + " is not kept: it is no JSON");
    file.Data = OnOneLine(jsonData);
    WriteFile(HeldPathOf(file), ToJson(file));
}

} // namespace

FileRequest::FileResponse FileRequest::Execute(const std::string& fileName) {
    if (!IsVersionFileIn()) return {Refuse("No Master Version File Found")};
    const GameData::File* entry = FindEntry(fileName);
    if (!entry) return {Refuse("No Such File Found in Version File")};
    auto held = IsPlainPath(PathOf(*entry)) ? FromJson<GameData::File>(ReadFile(HeldPathOf(*entry))) : std::nullopt;
    if (!held) return {Refuse("No File Found in Local")};
    return {{.JsonData = held->Data, .status = {.message = "Success", .code = ResopnseCode::SUCCESS}}, held};
}

void FileRequest::Execute(Callback onResponse) const {
    if (fileName.empty()) return onResponse(Refuse("Please Check FileName"));
    if (!IsVersionFileIn()) return onResponse(Refuse("No Master Version File Found"));
    const GameData::File* entry = FindEntry(fileName);
    if (!entry || !IsPlainPath(PathOf(*entry))) return onResponse(Refuse("No Such File Found"));
    const FileResponse held = Execute(fileName);
    if (held.file && held.file->version >= entry->version) return onResponse(held);

    const std::string& root = OzyXSetting::Instance().gameFilesRoot;
    PublicEventRequest()
        .SetURL(root + (root.ends_with('/') ? "" : "/") + PathOf(*entry))
        .Execute(
            [entry = *entry, onResponse = std::move(onResponse)](const Response& response) {
                if (response.status.code == ResopnseCode::SUCCESS) SaveFileToLocal(entry, response.JsonData);
                onResponse(response);
            },
            0);
}

} // namespace OzyX
