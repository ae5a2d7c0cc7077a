#pragma once
// Brings one version of a bundle into the player's folder, or finds it there. A download is written to a temporary
// file, checked, and then moved to its place.
//     component.StartRoutine(request->Send());
#include "engine/core/Life.h"
#include "engine/core/Routine.h"
#include "engine/network/Http.h"

#include <optional>

class BundleRequest : public engine::Living {
public:
    BundleRequest(std::string address, int version);
    ~BundleRequest();
    BundleRequest(const BundleRequest&) = delete;

    engine::Routine Send();
    bool IsDone() const { return m_error.has_value(); }
    const std::string& GetError() const { return *m_error; } // empty when all went well
    const std::string& GetFile() const { return m_file; }
    float GetProgress() const { return engine::Http::Get().GetProgress(m_http); } // 0..1

private:
    std::string m_address, m_file, m_fresh;
    bool m_isWritten = true; // all that was received
    engine::HttpId m_http = 0;
    std::optional<engine::HttpReply> m_reply;
    std::optional<std::string> m_error; // none while it runs
};
