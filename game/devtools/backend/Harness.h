#pragma once
// What the harnesses of the backend have in common.
#include "engine/core/Component.h"
#include "game/backend/ozyx/Response.h"

class Harness : public engine::Component {
public:
    void OnStart() override { StartRoutine(WaitForNetwork()); }

protected:
    virtual void Begin() = 0; // once there is a way to the server, or after some seconds without one
    // Replies to logins come here without their text: it holds the token.
    static void LogReply(const std::string& what, const OzyX::Response& response);

private:
    engine::Routine WaitForNetwork();
};
