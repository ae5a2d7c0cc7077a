#include "NumberSlotMachine.h"

#include "engine/core/Maths.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/graphics/Chance.h"

#include <algorithm>
#include <cmath>

using namespace engine;

REGISTER_COMPONENT(NumberSlotMachine)

namespace {

// Blends over yellow: halfway between green and red lies brown.
Colour Grade(float part) {
    const Colour yellow = Hex(0xFFD84A);
    return part < 0.5f ? Lerp(Hex(0x9CF06A), yellow, part * 2) : Lerp(yellow, Hex(0xF2413B), part * 2 - 1);
}

} // namespace

void NumberSlotMachine::SetNumber(int aNum, float aColorLerpVal) {
    const Colour colour = Grade(aColorLerpVal);
    for (const auto& text : allText) text->m_colour = colour;
    // At most as many digits as labels.
    const int most = static_cast<int>(std::pow(10, std::min<std::size_t>(allText.size(), 9))) - 1;
    aNum = std::clamp(aNum, 0, most);
    if (std::exchange(numberToDivide, aNum) == aNum) return;
    m_digits = std::to_string(aNum);
    for (std::size_t i = 0; i < allText.size(); ++i) allText[i]->GetObject().SetActive(i < m_digits.size());
    Roll();
    if (GetWorld().m_time < m_rollsUntil) return; // quick changes don't roll for longer, so that the sum can be read
    m_rollsUntil = GetWorld().m_time + totalTime;
    CancelInvoke();
    Invoke(&NumberSlotMachine::Roll, speed, speed);
    Invoke(&NumberSlotMachine::ShowDigits, totalTime);
}

// Only from the first digit that changes: no sum is shown that is far from the truth.
void NumberSlotMachine::Roll() {
    std::size_t kept = 0;
    if (m_shown.size() == m_digits.size())
        while (kept < m_digits.size() && m_shown[kept] == m_digits[kept]) ++kept;
    for (std::size_t i = 0; i < m_digits.size(); ++i)
        allText[i]->SetText(
            std::string(1, i < kept ? m_digits[i] : static_cast<char>('0' + static_cast<int>(Chance(0, 10)))));
}

void NumberSlotMachine::ShowDigits() {
    CancelInvoke(&NumberSlotMachine::Roll);
    m_shown = m_digits;
    for (std::size_t i = 0; i < m_digits.size(); ++i) allText[i]->SetText(std::string(1, m_digits[i]));
}
