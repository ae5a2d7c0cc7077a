#pragma once
// Trains the selected superstar: the player picks training cards, sees their effect, and uses them.
#include "engine/core/Colour.h"
#include "game/records/ApiResponses.h"
#include "game/shell/screens/UIScreen.h"

#include <memory>

namespace engine {
class Button;
class Label;
class RowList;
class Shape;
} // namespace engine

class MySuperStar;
class SuperstarPlate;
class TraningPrimaryAttributeItem;
struct TrainingCards;
struct TrainingLevelConfig;

class UiSuperstarTrainingScreen : public UIScreen {
public:
    engine::Ref<SuperstarPlate> m_plate;
    engine::Ref<engine::Label> superStaCurrentLevel_text, superStaNextLevel_text, superStar_xp_text;
    engine::Ref<engine::Label> superStaUpgradeCost_text;
    engine::Ref<engine::Shape> trainingLevelProgressBar, m_pickedBar; // the experience without and with the cards
    engine::Ref<TraningPrimaryAttributeItem> m_power, m_health, m_damage, m_armour, m_penetration;
    engine::Ref<engine::RowList> mScroll;
    engine::Ref<engine::Object> noCard, xpObject, m_cap; // m_cap: only a higher quality allows more training
    engine::Ref<engine::Label> capFullMsg, upgradeQualityMag;
    engine::Ref<engine::Object> m_maxLevelLabel; // the picked cards would train beyond the cap
    engine::Ref<engine::Button> train_LevelUp_Btn;
    engine::Ref<engine::Object> m_coin;
    engine::Colour defaultCoinTextColor, lowCoinTextColor;
    float mCardWidth = 150; // with the gap
    MORE_FIELDS(UIScreen, m_plate, superStaCurrentLevel_text, superStaNextLevel_text, superStar_xp_text,
                superStaUpgradeCost_text, trainingLevelProgressBar, m_pickedBar, m_power, m_health, m_damage, m_armour,
                m_penetration, mScroll, noCard, xpObject, m_cap, capFullMsg, upgradeQualityMag, m_maxLevelLabel,
                train_LevelUp_Btn, m_coin, defaultCoinTextColor, lowCoinTextColor, mCardWidth)
    MORE_HANDLERS(UIScreen, onClickUpgrade, onClickFindButton, OnClick_SuperStarInfo)

    void onClickUpgrade();
    void onClickFindButton();
    void OnClick_SuperStarInfo();
    void OnEnable() override;
    void OnDisable() override;

private:
    void Init();
    void OnWalletUpdated();
    void ListCards();
    void FillItem(engine::Object& row, int index);
    void onClickTraingCard(int index, bool isSelected);
    void ShowPick();
    void ShowExperience(int picked, const TrainingLevelConfig* reached);
    void ShowFigures(const TrainingLevelConfig* reached);
    void ShowCap();
    void FetchAttributes();
    void OnTrained(const MySuperStar& trained, int levelBefore);

    std::shared_ptr<MySuperStar> mySuperStar;
    std::vector<const TrainingCards*> m_cards; // one entry a card, not a kind
    std::vector<int> mSelectedIndex;           // indices in m_cards, in the order in which they were picked
    std::vector<ApiResponse::CharacterAttributesData> m_attribFetchedData;
    int mCardsPerRow = 1, mRequirdCost = 0; // coins
    bool m_isWaiting = false;
};
