#include "TrainingCards.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/content/AssetDataManager.h"
#include "game/progression/CharacterManager.h"

#include <algorithm>

namespace VASK_COMPOSITE_ICONS {

REGISTER_COMPONENT(TrainingCards)

void TrainingCards::Draw(const std::string& id, bool) {
    using Part = CompositeIconSpriteTypes;
    static constexpr const char* names[] = {"COMMON", "STRIKER", "HIGH_FLYER", "POWERHOUSE", "TECHNICIAN", "GIANT"};
    const auto name = std::ranges::find_if(names, [&](const char* each) { return id.find(each) != id.npos; });
    cornerGO->SetActive(false);
    if (name == std::end(names)) return;
    const bool isCommon = name == names;
    const std::string owner = isCommon ? "COMMON" : "CHARACTER_" + std::string(*name);
    const auto* card = CharacterManager::Instance().m_trainingManager.GetTrainingCardForType(id);
    unitTxt->SetText(card ? std::to_string(card->m_card_xp) : "");
    AssetDataManager::GetCompositeIconSprites(owner, Part::Card).ShowIn(*bgImg);
    cornerGO->SetActive(!isCommon);
    if (!isCommon) AssetDataManager::GetCompositeIconSprites(owner, Part::Icons).ShowIn(*cornerClassImg);
}

} // namespace VASK_COMPOSITE_ICONS
