#pragma once
// A sum of money whose digits roll when it changes.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/interface/Elements.h"

#include <vector>

class NumberSlotMachine : public engine::Component {
public:
    std::vector<engine::Ref<engine::Label>> allText; // a digit each, the most significant first
    float speed = 0.05f;                             // seconds between two random digits
    float totalTime = 1;                             // seconds of rolling
    FIELDS(allText, speed, totalTime)

    // The second value chooses the colour, from green at 0 to red at 1.
    void SetNumber(int aNum, float aColorLerpVal);

private:
    void Roll();
    void ShowDigits();
    std::string m_digits, m_shown; // the sum, and the last one that was shown at rest
    double m_rollsUntil = 0;
    int numberToDivide = -1;
};
