#include "NumberSlotMachine.h"

#include "engine/core/Maths.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"

#include <algorithm>
#include <cmath>

using namespace engine;

REGISTER_COMPONENT(NumberSlotMachine)

namespace {

// Past yellow: straight from green to red the middle is mud.
Colour Grade(float part) {
    const Colour yellow = Hex(0xFFD84A);
    return part < 0.5f ? Lerp(Hex(0x9CF06A), yellow, part * 2) : Lerp(yellow, Hex(0xF2413B), part * 2 - 1);
}

} // namespace

void NumberSlotMachine::SetNumber(int aNum, float aColorLerpVal) {
    const Colour colour = Grade(aColorLerpVal);
    for (const auto& text : allText) text->m_colour = colour;
    // As many digits as there are places for.
    const int most = static_cast<int>(std::pow(10, std::min<std::size_t>(allText.size(), 9))) - 1;
    aNum = std::clamp(aNum, 0, most);
    if (std::exchange(numberToDivide, aNum) == aNum) return;
    m_digits = std::to_string(aNum);
    for (std::size_t i = 0; i < allText.size(); ++i) allText[i]->GetObject().SetActive(i < m_digits.size());
    CancelInvoke();
    Invoke(&NumberSlotMachine::Roll, speed, speed);
    Invoke(&NumberSlotMachine::ShowDigits, totalTime);
    Roll();
}

void NumberSlotMachine::Roll() {
    for (std::size_t i = 0; i < m_digits.size(); ++i)
        allText[i]->SetText(std::string(1, static_cast<char>('0' + Random::Range(0, 10))));
}

void NumberSlotMachine::ShowDigits() {
    CancelInvoke(&NumberSlotMachine::Roll);
    for (std::size_t i = 0; i < m_digits.size(); ++i) allText[i]->SetText(std::string(1, m_digits[i]));
}
