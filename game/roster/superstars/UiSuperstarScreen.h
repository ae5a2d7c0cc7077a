#pragma once
// One superstar's power, stats, abilities, training, quality and bike: that of GameManager's currentSelectedCharId.
// Optional custom data: "BikeRepair" as the first opens the repair; true as the second shows the button back to a
// campaign race.
#include "game/shell/screens/UIScreen.h"

#include <memory>

namespace engine {
class Label;
class Shape;
} // namespace engine

class MySuperStar;
class QualityPanel;
class SuperstarCondition;
struct SuperStarStats;

class UiSuperstarScreen : public UIScreen {
public:
    engine::Ref<SuperstarCondition> m_condition; // name, class, stars, power, stamina and bike
    engine::Ref<QualityPanel> m_quality;
    engine::Ref<engine::Object> abilityParent;
    engine::Ref<engine::Label> healthText, damageText, armerText, armerPenetration_text;
    engine::Ref<engine::Label> superstarTrainingLevel_text, m_nextLevel, m_raceEnergyCost;
    engine::Ref<engine::Shape> m_trainingBar;
    engine::Ref<engine::Object> m_trainButton, m_trainingUpgradeIndicator;
    engine::Ref<engine::Object> m_starPower, m_bike;  // only for the player's own superstars
    engine::Ref<engine::Object> m_training, m_locked; // m_locked for superstars that the player does not own
    engine::Ref<engine::Object> m_arrows, m_retryButton, m_startMatchButton;
    MORE_FIELDS(UIScreen, m_condition, m_quality, abilityParent, healthText, damageText, armerText,
                armerPenetration_text, superstarTrainingLevel_text, m_nextLevel, m_raceEnergyCost, m_trainingBar,
                m_trainButton, m_trainingUpgradeIndicator, m_starPower, m_bike, m_training, m_locked, m_arrows,
                m_retryButton, m_startMatchButton)
    MORE_HANDLERS(UIScreen, LeftArrowPressed, RightArrowPressed, onClickTrainButton, FindCardsButtonClicked,
                  onClickRetryButton, PlayButtonClicked)

    // The selected superstar, for what explains it. One that the player does not own has all upgrades.
    static std::shared_ptr<MySuperStar> FindShown();

    void LeftArrowPressed();
    void RightArrowPressed();
    void onClickTrainButton();
    void FindCardsButtonClicked();
    void onClickRetryButton();
    void PlayButtonClicked();
    void OpenAbilityPopup(const std::string& ability); // may be called before the screen is displayed

    bool OnBackKey() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Init();
    void ShowBest(const MySuperStar& star);
    void ShowStats();
    void ShowWays();
    void ShowTraining();
    void Step(int by);
    engine::Routine ShowBikeRepairPopup(double delay);

    std::shared_ptr<MySuperStar> mySuperStar;
    std::string m_abilityToOpen;
    bool m_isRacingNext = false; // opened from the screen that selects the next race's superstar
};
