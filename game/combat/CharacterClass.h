#pragma once
// The five combat classes.
#include "engine/core/Names.h"

NAMED_ENUM(CHARACTER_CLASS, eSTRIKER, eGIANT, eTECHNICIAN, ePOWERHOUSE, eHighFlyer, none)

class ServerToGameplayEnumConversion {
public:
    static CHARACTER_CLASS GetCharacterClass(std::string_view aCharClass); // as the server names it
};
