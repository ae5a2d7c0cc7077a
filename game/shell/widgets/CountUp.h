#pragma once
// Counts a label's number up (or down) to its value, with a ticking sound.
#include <functional>
#include <string>

namespace engine {
class Label;
}

std::string WriteWhole(float value);

struct Count {
    float from = 0, to = 0;
    std::function<std::string(float)> write = &WriteWhole;
    double delay = 0; // seconds
};
void CountUp(engine::Label& label, Count count);
void PlayCountTick(float way); // 0..1: the tick's pitch rises
