#pragma once
// The player's items, a tab for each kind. Its custom data is the tab to open, an eInventoryTab. New items are marked
// until the player has opened their tab.
#include "InventryItem.h"
#include "engine/core/Names.h"
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Toggle;
}

NAMED_ENUM(eInventoryTab, None, Tab_Racecase, Tab_StaminaPack, MAX)

class UiInventoryScreen : public UIScreen {
public:
    std::vector<engine::Ref<engine::Toggle>> m_tabs; // cases, stamina packs, training cards, enhancers, metals
    std::vector<engine::Ref<engine::Object>> m_badges;
    engine::Ref<engine::Label> m_description, m_notAvailable;
    engine::Ref<engine::Object> m_grid, m_lastCase;
    MORE_FIELDS(UIScreen, m_tabs, m_badges, m_description, m_notAvailable, m_grid, m_lastCase)
    MORE_HANDLERS(UIScreen, SelectTab)

    void SelectTab(int tab);
    void OnEnable() override;

private:
    void OpenTab(std::size_t tab);
    void RefreshBadges();
};
