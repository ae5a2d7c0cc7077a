#pragma once
// The ids of a product on the two application stores.
#include "engine/core/Fields.h"

#include <string>

struct PackageIds {
    std::string android; // also the id under which the game registers and finds the product
    std::string ios;
    FIELDS(android, ios)
};
