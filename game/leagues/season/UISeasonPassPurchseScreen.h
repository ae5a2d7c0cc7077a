#pragma once
// Shows what the season pass adds, and sells it. BattlePassRewardsScreen is of this class, too, and lists the tiers.
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Button;
class Label;
} // namespace engine

class RewardRow;
struct PurchaseResult;

class UISeasonPassPurchseScreen : public UIScreen {
public:
    engine::Ref<engine::Button> m_getSeasonPassPurchse;
    engine::Ref<engine::Label> m_price;
    engine::Maybe<RewardRow> m_rewards; // of all tiers together
    eScreens m_next = eScreens::None;   // after the purchase
    MORE_FIELDS(UIScreen, m_getSeasonPassPurchse, m_price, m_rewards, m_next)
    MORE_HANDLERS(UIScreen, GetSeasonPass, OnClickTierRewards)

    void GetSeasonPass();
    void OnClickTierRewards();
    void OnEnable() override;

private:
    void ShowPrice();
    void ShowPrice(const std::string&) { ShowPrice(); }
    void OnPurchaseResult(const PurchaseResult& result);
    void OnGranted(const std::string& product);

    std::string productId;
};
