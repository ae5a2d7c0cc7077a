#pragma once
// Lets a label's number run up (or down) to its value before the player's eyes, with ticks.
#include <functional>
#include <string>

namespace engine {
class Label;
}

struct Count {
    float from = 0, to = 0;
    std::function<std::string(float)> write; // how the number is written
    double delay = 0;                        // seconds
};
void CountUp(engine::Label& label, Count count);
