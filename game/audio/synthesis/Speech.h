#pragma once
// The announcer's voice. `pitch` is a factor: 1.2 sounds excited. The rate is a multiple of 16000.
#include <string>
#include <vector>

std::vector<float> Speak(const std::string& text, float pitch, int rate);
