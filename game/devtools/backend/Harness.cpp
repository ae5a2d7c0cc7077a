/*
 * Holds back a test's first request until the network is there, and gives the tests one common
 * form for logged replies.
 */
#include "Harness.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "game/backend/ozyx/NetworkVerifier.h"

using namespace engine;

Routine Harness::WaitForNetwork() {
    constexpr double Patience = 5; // seconds
    const double end = GetWorld().m_time + Patience;
    // Begin follows in either case. If the wait starts at 10 seconds, it ends at the latest once
    // the world's time has passed 15.
    co_await Until([this, end] { return OzyX::NetworkVerifier::IsInternetAvailable() || GetWorld().m_time > end; });
    Begin();
}

void Harness::LogReply(const std::string& what, const OzyX::Response& response) {
    LogInfo(what + ": " + std::to_string(response.status.code) + (response.HasError ? ", an error" : "") + ", \"" +
            response.Error + "\", " + response.JsonData);
}
