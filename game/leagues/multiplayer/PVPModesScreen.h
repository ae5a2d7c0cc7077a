#pragma once
// The lists of race modes, ranked and unranked: a card for each race type of the current list.
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Label;
class ScrollView;
} // namespace engine

class RaceModeUnlockPopup;

class PVPModesScreen : public UIScreen {
public:
    engine::Ref<engine::ScrollView> m_list;
    engine::Ref<engine::Object> m_cardParent;
    engine::Ref<engine::Label> m_seasonName;
    engine::Ref<RaceModeUnlockPopup> m_RaceModeUnlockPopup;
    std::string m_card; // its template
    MORE_FIELDS(UIScreen, m_list, m_cardParent, m_seasonName, m_RaceModeUnlockPopup, m_card)

    void OnEnable() override;
    void OnDisable() override;
    bool OnBackKey() override; // closes the hint beside a locked mode first

private:
    void ShowSeason();
};

class UiPVPRankedModesScreen : public PVPModesScreen {
public:
    void OnEnable() override;
};

class UiPVPUnRankedModesScreen : public PVPModesScreen {};
