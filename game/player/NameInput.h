#pragma once
// Makes its object's TextInput the field for the player's name: accepts only letters and digits, and sends the name to
// the server.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

class NameInput : public engine::Component {
public:
    engine::Event<bool> m_onAnswer; // whether the name was accepted; the player has been told already

    void Set(const std::string& name);
    bool Send(); // false if there is no name to send

    void OnEnable() override;

private:
    void Clean(const std::string& text);
    bool m_isSending = false;
};
