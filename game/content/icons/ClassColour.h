#pragma once
// Every class has a colour: the theme's colour of the class's name ("CHARACTER_GIANT").
#include <string>

namespace engine {
class Object;
struct Colour;
} // namespace engine

engine::Colour GetClassColour(const std::string& characterClass); // an unknown one has the high flyers'
void SetClassColour(engine::Object& element, const std::string& characterClass);
