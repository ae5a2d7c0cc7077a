#pragma once
// The campaign energy in the top bar, coloured by how much is left. A tap opens the offers of more.
#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Label;
}

class CampaignEnergyObject : public engine::Component {
public:
    engine::Ref<engine::Label> m_currentEnergy, m_maxEnergy;
    std::vector<engine::Colour> m_colorsForValues; // plenty, some, little
    FIELDS(m_currentEnergy, m_maxEnergy, m_colorsForValues)
    HANDLERS(OnClick_GetMoreEnergy)

    void OnClick_GetMoreEnergy();
    void OnCreate() override;
    void OnEnable() override;

private:
    void UpdateDisplay();
    void ReportRefill(int before);
};

int GetEnergyBand(); // index into m_colorsForValues
