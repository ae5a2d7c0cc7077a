#pragma once
// The data files behind the looks of bikes, riders, tracks and moods: a table of records by name.
#include "engine/core/Colour.h"
#include "engine/core/Maths.h"
#include "engine/storage/GameFile.h"

template <class Look>
engine::Table<Look> ReadLooks(const std::string& name) {
    return engine::ReadGameFile<engine::Table<Look>>("assets/looks/" + name + ".json");
}

// What the file leaves out stays as it is.
template <class T>
void Take(const std::optional<T>& stated, T& value) {
    if (stated) value = *stated;
}

inline engine::Colour ReadColour(const std::string& text) {
    engine::Colour colour;
    if (!FindColour(text, colour)) throw std::runtime_error("assets/looks: " + text + " is no colour");
    return colour;
}
