#pragma once
// The raw sound of a tone, before its volume and filters: one value after the other.
#include "Chance.h"
#include "Recipe.h"

#include <functional>
#include <memory>

class Wave {
public:
    virtual ~Wave() = default;
    virtual float Next(float frequency) = 0;
};

std::unique_ptr<Wave> MakeWave(const Tone& tone, float frequency, float rate, Chance& chance);
