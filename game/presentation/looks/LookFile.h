#pragma once
// The data files behind the looks of bikes and riders: a table of records by name.
#include "engine/storage/GameFile.h"

template <class Look>
engine::Table<Look> ReadLooks(const std::string& name) {
    return engine::ReadGameFile<engine::Table<Look>>("assets/looks/" + name + ".json");
}
