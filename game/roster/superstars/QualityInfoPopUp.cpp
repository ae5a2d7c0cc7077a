/*
 * Lists the ladder of qualities up to the highest one the shown superstar can reach, filled anew
 * whenever the popup is enabled.
 */
#include "QualityInfoPopUp.h"

#include "QualityBlocks.h"
#include "UiSuperstarScreen.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Layouts.h"
#include "game/progression/CharacterManager.h"

using namespace engine;

REGISTER_COMPONENT(QualityInfoPopUp)

void QualityInfoPopUp::OnEnable() {
    GenericInfoPopUp::OnEnable();
    const auto star = UiSuperstarScreen::FindShown();
    if (!star) return;
    const auto& qualities = CharacterManager::Instance().m_qualityManager.GetAll();
    while (qualityBlocks->GetChildCount() < qualities.size())
        GetWorld().Copy(qualityBlocks->GetChild(0), qualityBlocks);
    for (std::size_t i = 0; i < qualityBlocks->GetChildCount(); ++i) {
        Object& row = qualityBlocks->GetChild(i);
        // The index is checked first because a spare row has no quality behind it. With a limit of
        // 4, a quality of level 4 is shown and one of level 5 is hidden.
        const bool isShown = i < qualities.size() && qualities[i].m_level <= star->m_max_quality;
        row.SetActive(isShown);
        if (isShown) row.Get<QualityBlocks>()->Show(qualities[i], *star);
    }
}
