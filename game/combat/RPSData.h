#pragma once
// How much of its damage a hit of one class does to another one, in percent.
#include "CharacterClass.h"
#include "engine/core/Fields.h"

#include <vector>

struct RPSAgainstValues {
    CHARACTER_CLASS against = CHARACTER_CLASS::eSTRIKER;
    float value = 100;
    FIELDS(against, value)
};

struct RPSConfigDS {
    CHARACTER_CLASS baseType = CHARACTER_CLASS::eSTRIKER; // who hits
    std::vector<RPSAgainstValues> Against;
    FIELDS(baseType, Against)
};

struct RPSData {
    std::vector<RPSConfigDS> rpsValues = AllEqual(); // one for each class
    FIELDS(rpsValues)

    static std::vector<RPSConfigDS> AllEqual() {
        std::vector<RPSAgainstValues> everybody;
        for (const auto& [name, value] : engine::NamesOf<CHARACTER_CLASS>())
            everybody.push_back({static_cast<CHARACTER_CLASS>(value)});
        std::vector<RPSConfigDS> rows;
        for (const RPSAgainstValues& each : everybody) rows.push_back({each.against, everybody});
        return rows;
    }
};
