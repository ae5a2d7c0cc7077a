#pragma once
// The data files behind the looks of bikes and riders: a table of records by name.
#include "engine/core/Json.h"
#include "engine/storage/Files.h"

#include <stdexcept>

template <class Look>
engine::Table<Look> ReadLooks(const std::string& name) {
    const std::string path = "assets/looks/" + name + ".json";
    std::string fault = "there is no such file";
    auto looks = engine::FromJson<engine::Table<Look>>(engine::ReadFile(engine::GameFolder() + path), &fault);
    if (!looks) throw std::runtime_error(path + ": " + fault);
    return std::move(*looks);
}
