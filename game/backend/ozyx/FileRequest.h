#pragma once
#include "GameData.h"
#include "Response.h"

namespace OzyX {

// One JSON file that the version file lists: from this machine when it is current, else from the server.
class FileRequest {
public:
    struct FileResponse : Response {
        std::optional<GameData::File> file{};
    };

    explicit FileRequest(std::string name) : fileName(std::move(name)) {}
    void Execute(Callback onResponse) const;
    static FileResponse Execute(const std::string& fileName); // the copy on this machine

private:
    std::string fileName;
};

} // namespace OzyX
