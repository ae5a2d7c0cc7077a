#pragma once
// The store: a row of cards for each tab of the market. Its first custom data is the eStoreTabs to open.
#include "game/shell/eStoreTabs.h"
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Rect;
class ScrollView;
class Toggle;
} // namespace engine

struct StoreShelf;

class UiStoreScreen : public UIScreen {
public:
    std::vector<engine::Ref<engine::Toggle>> m_tabs; // in the order of the shelves
    engine::Ref<engine::ScrollView> m_list;
    engine::Ref<engine::Rect> m_cards;
    engine::Ref<engine::Object> m_empty; // shown while there is nothing to sell
    MORE_FIELDS(UIScreen, m_tabs, m_list, m_cards, m_empty)
    MORE_HANDLERS(UIScreen, OpenShelf)

    void SwitchTab(eStoreTabs a_tab);
    void OpenShelf(int shelf);

    void OnEnable() override;
    void OnDisable() override;

private:
    void Refresh(const std::string& productId);
    void ShowCards();
    void ShowCards(const StoreShelf& shelf);
    void ShowSigns();

    int m_shelf = 0;
    bool m_isForStarPower = false;
    bool m_isOpen = false; // else OnEnable chooses the first tab, not the player
};
