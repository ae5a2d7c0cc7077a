/*
 * Shows one market slot as a card and carries out its purchase, and holds the rules for what is on
 * offer that the store screen and the starter pack popup share. SetValue fills the card and starts
 * ShowTime, which checks price, lock and videos again each second. A press runs through
 * BuyButtonPressed, which sends money to IAPManager::Purchase and everything else to Buy. While an
 * answer is awaited, m_isTaken keeps refreshes from opening the button again. Locks come from
 * IAPManager and change when GetUserMarketState has answered.
 */
#include "StoreItem.h"

#include "IAPManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/ozyx/GameData.h"
#include "game/backend/ozyx/NetworkVerifier.h"
#include "game/content/AssetDataManager.h"
#include "game/content/rewards/RewardList.h"
#include "game/partners/ads/AdsManager.h"
#include "game/progression/ChallengeId.h"
#include "game/progression/CharacterManager.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/WaitTexts.h"
#include "game/shell/popups/GenericInfoPopup.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/popups/ToastMessage.h"

#include <algorithm>

using namespace engine;
using JsonMarketData::TabItem;

REGISTER_COMPONENT(StoreItem)

namespace {

// Zero or less marks a slot that is no starter pack.
int StarterDays(const TabItem& slot) { return ParseInt(slot.starter_pack_days); }

// ShowPrice looks up a row by the slot's cost_type. An empty icon hides the currency icon, and a
// cost_type without a row leaves the button disabled.
struct Price {
    const char *kind, *icon, *colour, *look;
};
constexpr Price Prices[] = {{"GEMS", "gem", "pink", "go"},
                            {"COIN", "coin", "gold", "go"},
                            {"AD", "video", "white", "teal"},
                            {"MONEY", "", "white", "good"},
                            {"FREE", "", "white", "good"}};

// The rest is cut off, not rounded: 1500 becomes "1K", 1999999 becomes "1M", and 999 stays as it
// is. The largest unit has to come first, or a million would be written in thousands.
std::string Shorten(int units) {
    for (const auto& [unit, letter] : {std::pair{1000000000, "B"}, {1000000, "M"}, {1000, "K"}})
        if (units >= unit) return std::to_string(units / unit) + letter;
    return std::to_string(units);
}

// The player has every superstar that it may hold.
bool IsUsedUp(const TabItem& slot) {
    // A slot without a draw is never used up. A star that CharacterManager has no entry for counts
    // as lacking, while a draw with an empty list counts as used up.
    const auto& draw = slot.slot_config.items.superstar;
    return draw && std::ranges::all_of(draw->characters, [](const JsonMarketData::Character& each) {
               const auto star = CharacterManager::Instance().GetMySuperStar(each.value);
               return star && star->m_isOwned;
           });
}

} // namespace

bool IsOffered(const TabItem& slot) {
    if (IsUsedUp(slot)) return false;
    const int days = StarterDays(slot);
    const IAPManager& store = *IAPManager::Instance;
    // A starter pack of 3 days is offered up to the user's day 3 and is gone on day 4, or sooner
    // once it is locked. Other slots stay on offer while locked, since their cards show when they
    // open again.
    return days <= 0 || (store.GetUserDay() <= days && !store.GetLockedItem(slot.slot_config.id));
}

DateTime GetOfferEnd(const TabItem& slot) {
    const auto joined = DateTime::Parse(BackendDataManager::instance->playerProfileData.data.joined_date);
    // Counts from the start of the day of joining: joined on the 3rd at 15:00 with 3 days, the
    // offer ends on the 6th at 0:00. If the date can't be read, today takes its place.
    return joined.value_or(OzyX::GameData::ServerNow()).Date() + TimeSpan::FromDays(StarterDays(slot));
}

// What it certainly holds, or the superstars that it may hold.
std::vector<ShownReward> ListContent(const JsonMarketData::Items& items) {
    std::vector<ShownReward> content;
    // The order here is the order of the pictures. Only the first reward of each kind is listed,
    // so a draw among several amounts of coins still counts as one kind; WriteAmount adds the
    // range.
    for (const auto* kind :
         {&items.gems, &items.coins, &items.training_cards, &items.energy, &items.enhancers, &items.elements})
        if (*kind && !(*kind)->rewards.empty())
            for (const ShownReward& each : ListRewards((*kind)->rewards.front().items)) content.push_back(each);
    if (items.superstar)
        for (const auto& character : items.superstar->characters)
            content.push_back({character.value, 0, TextureTypes::CharacterIcons});
    return content;
}

// Runs for a new card and again at every refresh, so each step must bear repeating. Shelf and slot
// are copied because the clock and the purchase use them long after this call.
void StoreItem::SetValue(const StoreShelf& shelf, int tabId, const TabItem& slot, int place) {
    m_shelf = shelf;
    m_tabId = tabId;
    m_slot = slot;
    headerText->SetTerm(slot.slot_config.name);
    detailsText->SetTerm(slot.slot_config.description);
    FindColour(shelf.colour, m_glow->m_colour);
    ShowContent(place);
    if (!m_isTaken) ShowPrice(); // what the server told may be older than a purchase
    // Without this, each refresh would start one more clock.
    CancelInvoke();
    Invoke(&StoreItem::ShowTime, 0, 1);
}

// Several items stand side by side, a single one as a heap that grows from card to card.
void StoreItem::ShowContent(int place) {
    const auto content = ListContent(m_slot.slot_config.items);
    const std::size_t kinds = content.size(), most = m_pictures.size(), onCard = std::min<std::size_t>(kinds, 3);
    const std::size_t first = kinds == 2 ? 1 : 0; // two stand beside the middle
    // A single kind shows 1 picture at place 0, 3 at place 1 and 5 at place 2, until the pictures
    // run out.
    const std::size_t shown = kinds == 1 ? std::min<std::size_t>(most, 1 + 2 * place) : onCard;
    const bool isStar = kinds > 0 && content.front().kind == TextureTypes::CharacterIcons;
    for (std::size_t i = 0; i < most; ++i) {
        // Without content no picture is shown, so the remainder by `kinds` below is never taken
        // with zero.
        const bool isShown = first <= i && i < first + shown;
        m_pictures[i]->SetActive(isShown);
        if (!isShown) continue;
        // With 5 kinds, the card at place 0 shows 0, 1 and 2, and the one at place 1 starts at 3
        // and wraps round to 3, 4 and 0.
        const ShownReward& thing = content[(i - first + onCard * place) % kinds]; // each card begins with others
        // A portrait alone is cut off at its edges: as an item it stands in its ring.
        AssetDataManager::SetSprite(*m_pictures[i], thing.id, isStar ? TextureTypes::Inventory : thing.kind, isStar);
    }
    m_featured = isStar ? GetItemName(content[onCard * place % kinds].id) : "";
    m_amount->SetText(WriteAmount(content));
    GameManager::instance->m_imageDownloader.ShowIn(*m_photo, m_slot.slot_config.image_url);
}

// Coins that are drawn among several amounts as "1K-5K".
std::string StoreItem::WriteAmount(const std::vector<ShownReward>& content) const {
    const auto& coins = m_slot.slot_config.items.coins;
    // Takes the first reward as the least and the last as the most, so the range is right only if
    // the rewards are listed in rising order. If either end has no items, the plain amount is
    // written instead.
    if (content.size() == 1 && coins && coins->rewards.size() > 1) {
        const auto &least = Items(coins->rewards.front().items.currency),
                   &most = Items(coins->rewards.back().items.currency);
        if (!least.empty() && !most.empty()) return Shorten(least.front().units) + "-" + Shorten(most.back().units);
    }
    // 2500 is written as "2,500". Superstars are listed with 0 units and so get no number, and
    // neither does a card with several kinds.
    return content.size() == 1 && content[0].units > 1 ? Number(content[0].units, "#,##0") : "";
}

// The photo may come late.
void StoreItem::OnFrame() {
    // Checked on every frame because ShowContent turns the pictures on again at each refresh, even
    // when the photo is already there.
    if (!m_photo->m_picture) return;
    for (const auto& picture : m_pictures) picture->SetActive(false);
}

void StoreItem::ShowPrice() {
    const std::string& kind = m_slot.cost_type;
    const Price* shown = std::ranges::find(Prices, kind, &Price::kind);
    const bool isLocked = IAPManager::Instance->GetLockedItem(m_slot.slot_config.id) != nullptr;
    const bool isFree = kind == "FREE" || kind == "AD";
    // Returning here also keeps `shown` from being read when it points past the table.
    if (shown == std::end(Prices)) return buyButton->SetInteractable(false);

    const std::string price = IAPManager::Instance->GetPrice(m_slot.package_ids.android);
    // A lock outranks every price. For money the price from IAPManager is preferred; while that is
    // empty, a cost_value of 4.99 is written as "$4.99".
    if (isLocked) costText->SetTerm("STORE_CLAIMED");
    else if (isFree) costText->SetTerm("STORE_FREE");
    else if (kind == "MONEY") costText->SetText(price.empty() ? "$" + Number(m_slot.cost_value, "0.00") : price);
    else costText->SetText(Number(m_slot.cost_value, "#,##0"));
    currencyIcon->m_icon = shown->icon;
    FindColour(shown->colour, currencyIcon->m_colour);
    currencyIcon->GetObject().SetActive(!isLocked && *shown->icon);
    m_buttonFace->m_look = shown->look;
    FreeEffect->SetActive(isFree && !isLocked);
    buyButton->SetInteractable(!isLocked &&
                               (kind != "AD" || AdsManager::IsAdAvailable(m_shelf.ad, m_slot.slot_config.id)));
}

// The time until a starter pack ends, or until a slot that was bought or has no more videos opens again.
void StoreItem::ShowTime() {
    const auto* locked = IAPManager::Instance->GetLockedItem(m_slot.slot_config.id);
    const bool isStarter = StarterDays(m_slot) > 0;
    const bool needsVideo = m_slot.cost_type == "AD" && !AdsManager::IsAdAvailable(m_shelf.ad, m_slot.slot_config.id);
    const TimeSpan video = needsVideo ? AdsManager::GetWait(m_shelf.ad) : TimeSpan();
    const bool isTimed = locked || isStarter || video > TimeSpan();
    // During a purchase ShowPrice would enable the button again, so it is held back until the lock
    // has arrived.
    if (!m_isTaken || locked) ShowPrice(); // videos and the connection come and go
    m_timer->SetActive(isTimed);
    if (!isTimed) return;
    // A starter pack counts down to its own end, even if a lock or a wait for videos applies as
    // well.
    const TimeSpan left = isStarter ? GetOfferEnd(m_slot) - OzyX::GameData::ServerNow()
                          : locked  ? locked->next_unlock - OzyX::GameData::ServerNow()
                                    : video;
    m_timeLeft->SetText(WriteTimeLeft(left));
    // Asks again each second until the answer has changed the slot. A wait for videos needs no
    // question to the server, as ShowPrice checks for an ad on every tick.
    if ((locked || isStarter) && left <= TimeSpan() && OzyX::NetworkVerifier::IsInternetAvailable())
        IAPManager::Instance->GetUserMarketState(IfAlive(this, [this] { FollowServer(); }));
}

// An offer that is over would take money for nothing.
void StoreItem::FollowServer() {
    // A slot whose lock has run out opens again, while a starter pack past its days loses its
    // card.
    if (IsOffered(m_slot)) ShowPrice();
    else GetWorld().Destroy(&GetObject());
}

void StoreItem::OnClickInfoBtn() {
    auto* bubble = dynamic_cast<GenericInfoPopup*>(PopupManager::Instance->ShowToClose(ePopupName::GenericInfoPopup));
    if (!bubble) return;
    bubble->SetInfo(LocalizationUtility::GetTermValue(m_slot.slot_config.name + "_info"));
    // Half the bubble's width and a margin of 30. A bubble 400 wide on a canvas of 1920 keeps its
    // centre between 230 and 1690.
    const float room = bubble->PopUp->Get<Rect>()->GetSize().x / 2 + 30; // to the canvas's edges
    Vec2 at = GetObject().Get<Rect>()->GetWorldBox().Centre();
    at.x = std::clamp(at.x, room, Canvas::Width() - room);
    bubble->PopUp->Get<Rect>()->SetWorldPosition(at);
}

void StoreItem::BuyButtonPressed() {
    AnalyticsHandlerHelper::Button_Clicked("Buy");
    // A purchase may have been started from an earlier card of the same slot, as changing tabs
    // destroys the cards. The new card's m_isTaken would not know of it, so the question goes by
    // the slot's id.
    if (IAPManager::Instance->IsBuying(m_slot.slot_config.id)) return;
    const std::string& kind = m_slot.cost_type;
    if (kind == "MONEY") return IAPManager::Instance->Purchase(m_slot.package_ids.android);
    if (kind == "AD") {
        // Nothing is claimed until the ad calls back, so the start of the purchase is reported
        // there and not at the press.
        const auto buy = [this] {
            AnalyticsHandlerHelper::Store_Purchase_Initiate(Describe(), false, "Watch_Ad", "");
            Buy(true);
        };
        return AdsManager::ShowRewardedAd(m_shelf.ad, IfAlive(this, buy), m_slot.slot_config.id);
    }
    const int cost = static_cast<int>(m_slot.cost_value);
    // With 300 coins and a cost of 500, the popup is told the whole 500, not the 200 that are
    // lacking. The attempt is still reported, but without a price, and Buy is not reached.
    const bool isMissing = kind != "FREE" && BackendDataManager::GetCurrency(kind) < cost;
    if (isMissing && kind == "COIN") GameManager::instance->ShowInsufficientCoin(cost);
    else if (isMissing) GameManager::instance->ShowInsufficientCash(cost);
    AnalyticsCommonData price;
    if (kind == "COIN") price.SetCoins(cost);
    if (kind == "GEMS") price.SetGems(cost);
    AnalyticsHandlerHelper::Store_Purchase_Initiate(Describe(), isMissing, kind, m_featured,
                                                    isMissing ? nullptr : &price);
    if (!isMissing) Buy(false);
}

std::string StoreItem::Describe() const {
    return m_slot.slot_config.id + "|" + headerText->m_text + "|" + LocalizationUtility::GetTermValue(m_shelf.market);
}

// The card may be gone when the answer comes: what it brought is shown all the same.
void StoreItem::Buy(bool hasWatchedAd) {
    buyButton->SetInteractable(false); // a second press would pay again
    m_isTaken = true;
    const std::string& id = m_slot.slot_config.id;
    // Ends the wait after success and failure alike. It is bound to the card, while the rest of
    // the callbacks must work without it.
    const std::function<void()> update = IfAlive(this, [this] {
        m_isTaken = false;
        ShowPrice();
    });
    const bool isFree = m_slot.cost_type == "FREE";
    // These slots are expected to come back locked, so their button must not open between the
    // purchase and the server's word on the lock.
    const bool isTimed = hasWatchedAd || m_shelf.market == "KEY_DAILY_STORE" || m_slot.restrict_for_min > 0;
    // Captures a copy of the shelf and not the card itself, so that the reward popup and the
    // analytics work after the card has been destroyed.
    const auto onBought = [shelf = m_shelf, update, isFree, isTimed,
                           hasWatchedAd](const JsonMarketData::VaskMarketItemBuy& reply) {
        if (isFree) OnMenuDeed.Raise(CHALLENGE_ID::CLAIM_X_FREE_ITEM_FROM_STORE);
        IAPManager::ShowRewardPopup(reply, LocalizationUtility::GetTermValue(shelf.rewardTitle),
                                    LocalizationUtility::GetTermValue(shelf.rewardBody));
        AnalyticsCommonData gain = IAPManager::GetGain(reply);
        if (hasWatchedAd) AnalyticsHandlerHelper::Ad_Watched(ToName(shelf.ad), true, &gain);
        // Timed slots stay closed until the server has told how long; its answer may get lost.
        if (!isTimed) update();
        // For a timed slot this is where the wait ends. If the answer never comes, m_isTaken stays
        // set and the button stays disabled until ShowTime sees a lock.
        IAPManager::Instance->GetUserMarketState(update);
    };
    // Nothing was bought, so even a timed slot opens again at once.
    const auto onFail = [update](const std::string&) {
        ToastMessage::ShowMessage(LocalizationUtility::GetTermValue("Purchase Failed"), eToastTypes::WARNING);
        update();
    };
    IAPManager::Instance->BuyMarketItemApi(
        {std::to_string(m_tabId), id, Describe(), hasWatchedAd ? "Watch_Ad" : m_slot.cost_type, hasWatchedAd}, onBought,
        onFail);
}
