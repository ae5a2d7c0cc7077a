#pragma once
// Explains an ability of the player's own superstar and upgrades it.
#include "AbilityInfoMaxLevelPopup.h"
#include "engine/core/Colour.h"
#include "game/records/GameItem.h"

#include <vector>

namespace engine {
class Button;
}

class AbilityInfoPopupItem;
namespace ApiResponse {
struct DataUpdatedResponse;
}

class AbilityInfoPopup : public AbilityInfoMaxLevelPopup {
public:
    engine::Ref<engine::Object> m_ElementRequired;
    std::vector<engine::Ref<AbilityInfoPopupItem>> m_AbilityMetalItems; // common, class, superstar
    engine::Ref<engine::Label> coinsRequiredText, m_MaxLevelReachedTxt;
    engine::Ref<engine::Button> upgradeButton;
    engine::Colour m_lowCurrencyColor, m_highCurrencyColor;
    MORE_FIELDS(AbilityInfoMaxLevelPopup, m_ElementRequired, m_AbilityMetalItems, coinsRequiredText,
                m_MaxLevelReachedTxt, upgradeButton, m_lowCurrencyColor, m_highCurrencyColor)
    MORE_HANDLERS(AbilityInfoMaxLevelPopup, AbilityUpgrade)

    void AbilityUpgrade();
    void OnEnable() override;

protected:
    void ShowUpgrade(const MyAbility& ability) override;

private:
    void OnUpgradeSuccess(const MySuperStar& star, const std::string& ability);
    void FindBtnClicked(const std::string& metalName);

    int m_cost = 0;                 // coins
    std::vector<GameItem> m_metals; // the price beside the coins; reports also list those of which it takes none
    bool m_isFilled = false, m_isWaiting = false;
};
