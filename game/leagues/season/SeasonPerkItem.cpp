/*
 * Fills one card with a perk and its state, which depends on the player's pass and points at the
 * time of the call. It hears no events, so its owner has to call Show again when either changes.
 */
#include "SeasonPerkItem.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/backend/BackendDataManager.h"
#include "game/shell/LocalizationUtility.h"

using namespace engine;

REGISTER_COMPONENT(SeasonPerkItem)

void SeasonPerkItem::Show(const Perk& perk) {
    const bool hasPass = BackendDataManager::instance->playerProfileData.data.has_season_pass;
    // Reaching the mark exactly is enough, but points without the pass are not.
    const bool isActive = hasPass && BackendDataManager::GetScores().FLAGS >= perk.required_flags;
    m_picture->m_icon = perk.img_url; // our season files name an icon
    m_name->SetTerm(perk.name);
    m_description->SetTerm(perk.description);
    FindColour(isActive ? "green" : "goldLight", m_state->m_colour);
    // A missing pass is named before missing points.
    if (isActive) m_state->SetTerm("SEASON_PASS_ACTIVE");
    else if (!hasPass) m_state->SetTerm("MILESTONE_SCREEN_WITHGOLDPASS_TEXT");
    else m_state->SetText(Format(LocalizationUtility::GetTermValue("SEASON_PERK_POINTS"), {perk.required_flags}));
}
