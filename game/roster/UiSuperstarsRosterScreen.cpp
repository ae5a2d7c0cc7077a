#include "UiSuperstarsRosterScreen.h"

#include "SuperstarGrid.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/progression/CharacterManager.h"
#include "game/shell/GameManager.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(UiSuperstarsRosterScreen)

void UiSuperstarsRosterScreen::OnEnable() {
    const CharacterManager& roster = CharacterManager::Instance();
    auto stars = roster.OwnedSuperStars();
    std::string& selected = GameManager::instance->currentSelectedCharId;
    if (selected.empty() && !stars.empty()) selected = roster.GetFirstChoice()->m_characterId;
    superStarOwned_Text->SetText(std::to_string(stars.size()));
    std::ranges::copy_if(roster.GetUniqueUnOwnedSuperStars(), std::back_inserter(stars),
                         [](const auto& star) { return star->m_isEnabled; });
    scroll->Show(std::move(stars), false);
}
