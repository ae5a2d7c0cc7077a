#pragma once
// A pack of upgrade items for the selected superstar, for gems or money. "Prefabs/RecommendedPack" in a layout.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "game/records/RecommendedPackData.h"

#include <set>

namespace engine {
class Button;
class Label;
} // namespace engine

class RecommendedPackItem : public engine::Component {
public:
    engine::Ref<engine::Object> m_packImage, m_gemImageGo;
    engine::Ref<engine::Label> m_headerText, m_descriptionText, costText;
    engine::Ref<engine::Button> m_buyButton;
    FIELDS(m_packImage, m_gemImageGo, m_headerText, m_descriptionText, costText, m_buyButton)
    HANDLERS(BuyButtonPressed)

    void Init(const RecommendedPackDataDetails& aData, const std::string& item); // the currency that it gives
    void BuyButtonPressed();

private:
    RecommendedPackDataDetails m_pack;
    std::set<std::string> m_buying; // packs, until they are answered
};
