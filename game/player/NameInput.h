#pragma once
// Beside a TextInput: the field for the player's own name. Takes letters and digits alone, and brings the name to the
// server.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

class NameInput : public engine::Component {
public:
    engine::Event<bool> m_onAnswer; // whether the player has the name now; the player has been told

    void Set(const std::string& name);
    bool Send(); // whether there was a name to send

    void OnEnable() override;

private:
    void Clean(const std::string& text);
    bool m_isSending = false;
};
