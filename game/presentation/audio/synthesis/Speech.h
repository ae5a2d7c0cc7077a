#pragma once
// The announcer's voice. `pitch` is a factor: 1.2 sounds excited.
#include <string>
#include <vector>

std::vector<float> Speak(const std::string& text, float pitch, int rate);
