#pragma once
// One superstar with everything that makes it strong: power, figures, abilities, training, quality and bike. It shows
// whom GameManager's currentSelectedCharId names. Openers may leave "BikeRepair" as the first custom data, and true as
// the second for the way back to a campaign race.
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
    engine::Ref<SuperstarCondition> m_condition; // name, class, stars, power, star power and bike
    engine::Ref<QualityPanel> m_quality;
    engine::Ref<engine::Object> abilityParent;
    engine::Ref<engine::Label> healthText, damageText, armerText, armerPenetration_text;
    engine::Ref<engine::Label> superstarTrainingLevel_text, m_nextLevel, m_raceEnergyCost;
    engine::Ref<engine::Shape> m_trainingBar;
    engine::Ref<engine::Object> m_trainButton, m_trainingUpgradeIndicator;
    engine::Ref<engine::Object> m_fitness;            // star power and bike, of the player's own
    engine::Ref<engine::Object> m_training, m_locked; // the second for a superstar that is still to be won
    engine::Ref<engine::Object> m_arrows, m_retryButton, m_startMatchButton;
    MORE_FIELDS(UIScreen, m_condition, m_quality, abilityParent, healthText, damageText, armerText,
                armerPenetration_text, superstarTrainingLevel_text, m_nextLevel, m_raceEnergyCost, m_trainingBar,
                m_trainButton, m_trainingUpgradeIndicator, m_fitness, m_training, m_locked, m_arrows, m_retryButton,
                m_startMatchButton)
    MORE_HANDLERS(UIScreen, LeftArrowPressed, RightArrowPressed, onClickTrainButton, FindCardsButtonClicked,
                  onClickRetryButton, PlayButtonClicked)

    void LeftArrowPressed();
    void RightArrowPressed();
    void onClickTrainButton();
    void FindCardsButtonClicked();
    void onClickRetryButton();
    void PlayButtonClicked();
    void OpenAbilityPopup(const std::string& ability); // also before the screen is displayed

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
    bool m_isRacingNext = false; // the player came from the choice of the next race's rider
};
