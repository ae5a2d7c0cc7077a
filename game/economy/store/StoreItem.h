#pragma once
// One slot of the market as a card: what it holds, what it costs, and buying it. "Prefabs/StoreItem" in a layout.
#include "engine/core/Component.h"
#include "game/records/MarketData.h"

namespace engine {
class Button;
class Icon;
class Image;
class Label;
class Shape;
} // namespace engine

enum class AdPlacements : int;
struct ShownReward;

// What the cards of one tab of the market share.
struct StoreShelf {
    std::string_view market; // the tab's name, also its text key
    const char* colour;
    const char* rewardTitle; // text keys of the popup that shows what was bought
    const char* rewardBody;
    AdPlacements ad;
};

class StoreItem : public engine::Component {
public:
    engine::Ref<engine::Label> headerText, detailsText, costText, m_amount, m_timeLeft;
    engine::Ref<engine::Icon> currencyIcon;
    engine::Ref<engine::Button> buyButton;
    engine::Ref<engine::Shape> m_buttonFace, m_glow;
    engine::Ref<engine::Object> FreeEffect, m_timer;
    std::vector<engine::Ref<engine::Object>> m_pictures; // the front one first
    engine::Ref<engine::Image> m_photo;                  // from the server, in place of the pictures
    FIELDS(headerText, detailsText, costText, m_amount, m_timeLeft, currencyIcon, buyButton, m_buttonFace, m_glow,
           FreeEffect, m_timer, m_pictures, m_photo)
    HANDLERS(BuyButtonPressed, OnClickInfoBtn)

    void SetValue(const StoreShelf& shelf, int tabId, const JsonMarketData::TabItem& slot, int place);
    void BuyButtonPressed();
    void OnClickInfoBtn();

    void OnFrame() override;
    void OnDisable() override { CancelInvoke(); }

private:
    void ShowContent(int place);
    std::string WriteAmount(const std::vector<ShownReward>& content) const;
    void ShowPrice(); // or that it has been bought
    void ShowTime();
    void FollowServer();
    void Buy(bool hasWatchedAd);
    std::string Describe() const; // for analytics: id, name and kind

    StoreShelf m_shelf{};
    int m_tabId = 0;
    JsonMarketData::TabItem m_slot;
    std::string m_featured; // the superstar in front, by name
    bool m_isTaken = false; // and the server has yet to tell until when
};

// Starter packs are offered until their last day or until they are bought, draws of superstars as long as the player
// lacks one.
bool IsOffered(const JsonMarketData::TabItem& slot);
// When a starter pack's last day ends. UTC, as the server counts.
engine::DateTime GetOfferEnd(const JsonMarketData::TabItem& slot);
std::vector<ShownReward> ListContent(const JsonMarketData::Items& items);
