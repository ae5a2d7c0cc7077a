#pragma once
// A row with a name, a slider and its value, which is kept as a preference.
#include "engine/core/Fields.h"
#include "engine/interface/Elements.h"

class ValueSet : public engine::Component {
public:
    engine::Ref<engine::Label> m_name, m_value;
    engine::Ref<engine::Slider> m_slider;
    FIELDS(m_name, m_value, m_slider)
    HANDLERS(OnSliderValueChange)

    void InitialiseMinMaxValue(float minVal, float maxVal, const engine::Colour& col, bool wholeNumber);
    void SetSliderOnActualValue(const std::string& playerPrefName);
    void InitialiseNameAndValues(const std::string& name);
    void OnSliderValueChange();
    void UpdateActualValue(float updatedValue);
    void SaveActualValue() const;

    float m_actualValue = 0;
    std::string m_playerPrefName;
    engine::Event<> m_onChange; // raised when the slider moves

private:
    void ShowValue() const;
};
