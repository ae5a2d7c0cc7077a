#pragma once
// The base of the scenes that test the backend.
#include "engine/core/Component.h"
#include "game/backend/ozyx/Response.h"

class Harness : public engine::Component {
public:
    void OnStart() override { StartRoutine(WaitForNetwork()); }

protected:
    virtual void Begin() = 0; // called once the network is there, or after some seconds without it
    // Do not pass the text of a login's reply: it holds the token.
    static void LogReply(const std::string& what, const OzyX::Response& response);

private:
    engine::Routine WaitForNetwork();
};
