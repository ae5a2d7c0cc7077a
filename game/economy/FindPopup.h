#pragma once
// Tells where to get a missing item: who gives it, packs to buy, and ways there. Its custom data is a FindRequest.
#include "game/shell/popups/UiPopup.h"

namespace engine {
class Rect;
}

class FindPopup : public UiPopup {
public:
    engine::Ref<engine::Rect> m_panel;
    engine::Ref<engine::Object> m_picture, m_itemParent, m_store, m_inventory;
    engine::Ref<engine::Label> m_itemName, m_source;
    MORE_FIELDS(UiPopup, m_panel, m_picture, m_itemParent, m_store, m_inventory, m_itemName, m_source)
    MORE_HANDLERS(UiPopup, OnFirstBtnClicked, OnSecondBtnClicked, OnThirdBtnClicked)

    void OnFirstBtnClicked();  // the store
    void OnSecondBtnClicked(); // races
    void OnThirdBtnClicked();  // the inventory with its race cases
    void OnEnable() override;

private:
    void ShowPacks(const std::string& item);
};
