#pragma once
// Selects the superstar for the next multiplayer race and leads on to the choice of a track.
#include "engine/core/Colour.h"
#include "game/shell/screens/UIScreen.h"

#include <memory>

namespace engine {
class Button;
class Label;
} // namespace engine

class MySuperStar;
class RaceModeSign;
class RoasterScreenItem;
class SuperstarCondition;
class SuperstarGrid;

class UiSuperstarsRoasterScreen : public UIScreen {
public:
    engine::Ref<RaceModeSign> selectedModeIcon;
    engine::Ref<engine::Object> m_nobody, m_waiting; // the first is shown while nobody is selected
    engine::Ref<engine::Label> selectedModeName_text, gameModeDescription, recomendedPowerOfSelectedSuperStar_Text;
    engine::Ref<engine::Label> superStarOwned_Text;
    engine::Ref<SuperstarCondition> selectedSuperStar;
    engine::Ref<SuperstarGrid> scroll;
    engine::Ref<engine::Button> m_raceButton;
    engine::Colour m_DefaultRecomendedPowerTextColor, m_LowRecomendedPowerTextColor, m_RecomendedPowerTextColor;
    MORE_FIELDS(UIScreen, selectedModeIcon, m_nobody, m_waiting, selectedModeName_text, gameModeDescription,
                recomendedPowerOfSelectedSuperStar_Text, superStarOwned_Text, selectedSuperStar, scroll, m_raceButton,
                m_DefaultRecomendedPowerTextColor, m_LowRecomendedPowerTextColor, m_RecomendedPowerTextColor)
    MORE_HANDLERS(UIScreen, RaceButtonClicked)

    void RaceButtonClicked();
    void OnProceedFurther(); // selects the superstar on the server

    void OnEnable() override;
    void OnDisable() override;

private:
    void ShowRace();
    void ShowNobody();
    void ShowChosen(const std::shared_ptr<MySuperStar>& star);
    void SuperStarSelectedEventCallBack(const std::string& charId, RoasterScreenItem& card);
    void ShowTracks(const MySuperStar& star);
    void SetWaiting(bool isWaiting);

    int m_recommendedPower = 0;
    int m_visit = 0;          // replies to an earlier one are ignored
    std::string m_lastChoice; // selected again when the player leaves without a choice
};
