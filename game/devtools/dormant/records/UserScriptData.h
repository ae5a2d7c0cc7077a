#pragma once
// Dormant: a player's level and the result of a slot machine, as sent by a server.
#include "engine/core/Event.h"
#include "engine/core/Fields.h"

#include <string>

struct ScriptData {
    int PLAYER_LEVEL = 0;
    std::string SLOT_OUTPUT;
    FIELDS(PLAYER_LEVEL, SLOT_OUTPUT)
};

struct UserScriptData {
    int _PlayerLevel = 0;
    std::string _SlotOutput;
    static inline engine::Event<> OnFieldUpdateEvent;

    void Init(const ScriptData& data) {
        _PlayerLevel = data.PLAYER_LEVEL;
        _SlotOutput = data.SLOT_OUTPUT;
        OnFieldUpdateEvent.Raise();
    }
};
