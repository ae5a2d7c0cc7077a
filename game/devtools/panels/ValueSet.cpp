#include "ValueSet.h"

#include "engine/core/TemplateFile.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Text.h"

using namespace engine;

REGISTER_COMPONENT(ValueSet)

namespace {
constexpr float PartOfScreen = 1960.0f / 2340, Height = 100;
}

void ValueSet::InitialiseMinMaxValue(float minVal, float maxVal, const Colour& col, bool wholeNumber) {
    m_slider->m_low = minVal;
    m_slider->m_high = maxVal;
    m_slider->m_isWhole = wholeNumber;
    m_slider->SetQuietly(m_slider->m_value); // moves the knob
    GetObject().Get<Shape>()->m_colour = col;
    GetObject().Get<Rect>()->SetSize({Canvas::Width() * PartOfScreen, Height}); // a list may stretch or narrow it
}

void ValueSet::SetSliderOnActualValue(const std::string& playerPrefName) {
    m_playerPrefName = playerPrefName;
    UpdateActualValue(Preferences::Get().GetFloat(playerPrefName));
}

void ValueSet::InitialiseNameAndValues(const std::string& name) {
    m_name->SetText(name);
    ShowValue();
}

void ValueSet::ShowValue() const { m_value->SetText(Number(m_actualValue, "0.##")); }

void ValueSet::OnSliderValueChange() {
    m_actualValue = m_slider->m_value;
    ShowValue();
    m_onChange.Raise();
}

void ValueSet::UpdateActualValue(float updatedValue) {
    m_actualValue = updatedValue;
    m_slider->SetQuietly(updatedValue);
    ShowValue();
}

void ValueSet::SaveActualValue() const { Preferences::Get().SetFloat(m_playerPrefName, m_actualValue); }
