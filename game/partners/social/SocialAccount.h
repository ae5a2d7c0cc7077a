#pragma once
// Connects the player with an account of the social network: another installation that connects with the same account
// gets the same player.
#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <string>

namespace OzyX {
struct Response;
}

class SocialAccount : public engine::Component {
public:
    static inline engine::Ref<SocialAccount> sInstance;
    static SocialAccount& Instance(); // made at its first use
    engine::Event<> m_onChanged;

    static bool IsConnected();
    static std::string GetName(); // the player's, there
    void Refresh();               // asks the server: another installation may have connected a new player instead
    bool IsBusy() const { return m_isBusy; }
    void Connect();

    void OnCreate() override;

private:
    void Link(bool mayLogIn);
    void TakeAnswer(const OzyX::Response& response, bool mayLogIn);
    engine::Routine AskForSwitch(std::string player);
    void LeaveGuest();
    void Switch();
    void Finish(const char* term, bool isConnected = false);

    bool m_isBusy = false;
};
