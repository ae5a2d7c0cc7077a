#pragma once
// An entry of the currency catalogue.
#include "game/records/CurrencyTypes.h"

#include <string>

struct GameItemId {
    std::string m_id;
    eCurrencyTypes m_curencyTypes = eCurrencyTypes::NONE;
};
