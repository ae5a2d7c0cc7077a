/*
 * Turns purchases, case openings, gifts, inbox actions and advertisements into analytics events.
 * Each method arranges its own values and hands them to LogEvent, which adds the player's common
 * state and whatever commonData holds. Values takes them in order, while Numbered names the place
 * of each, so that places can be skipped. Where place 11 is filled, it says whether the event is a
 * "Source" or a "Sink". A successful purchase for money is also sent to the attribution service
 * once its event has been logged.
 */
#include "Situation.h"
#include "Values.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/economy/cases/RaceChestManager.h"
#include "game/economy/store/IAPManager.h"
#include "game/leagues/season/SeasonManager.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/progression/CharacterManager.h"
#include "game/progression/GameItemCategory.h"
#include "game/records/DailyLoginData.h"
#include "game/records/Liquidate_Item.h"
#include "game/reports/senders/KvSingularManager.h"
#include "game/shell/GameManager.h"
#include "game/shell/scenes/SceneController.h"

#include <algorithm>

using OzyX::AnalyticsHandler::EventType;

namespace {

std::string WriteScreens() { return Parts(CurrentScreenName(), ScreenName(SceneController::pPreviousScreen())); }

std::string CategoryOf(const std::string& item) { return GameItemCategory::Instance().GetItemCategoryType(item); }

// What a purchase brought: the changed items in the reply, else the rewards drawn.
struct Bought {
    // Filled in step, so an amount belongs to the item at the same position in the other text.
    std::string items, amounts;
};

// The two origins are not mixed: a single updated item in the reply is enough for the drawn
// rewards to be ignored. Updated items carry their id, code and class on one side and units and
// type on the other, while drawn rewards give just id and units.
Bought ListBought(const JsonMarketData::MarketItemData& data) {
    std::vector<std::string> items, amounts;
    if (data.user_data && data.user_data->updated_items && !data.user_data->updated_items->empty()) {
        for (const SuperStarDetails& item : *data.user_data->updated_items) {
            items.push_back(Parts(item.item_id, item.item_code, item.item_class));
            amounts.push_back(Parts(item.units, item.item_type));
        }
        return {Joined(items), Joined(amounts)};
    }
    Bought all;
    for (const ItemList* list : {&data.slot_output.currency, &data.slot_output.inventory, &data.slot_output.lootbox}) {
        // The vectors are reused for each list. Without clearing them, the currency entries would
        // be written again along with the inventory.
        items.clear();
        amounts.clear();
        for (const GameItem& item : Items(*list)) {
            items.push_back(item.id);
            amounts.push_back(std::to_string(item.units));
        }
        all.items += Joined(items);
        all.amounts += Joined(amounts);
    }
    return all;
}

// What the player got for a daily gift that he already had: "id||True".
std::string WriteLiquidation(const std::string& gift) {
    // The id is written only if the first liquidated item is this very gift and was turned into
    // something; otherwise it stays empty. The check for an empty liquidated_to must come before
    // back() is called on it.
    const auto first = GameManager::instance->PeekLiquidateItem();
    const bool isIt = first && first->item_id == gift && !first->liquidated_to.empty();
    return (isIt ? first->liquidated_to.back().id : "") + "||" + ToValue(first != nullptr);
}

// Tells the attribution service of purchases for money.
void ReportRevenue(const ShopPurchase& purchase) {
    KvSingularManager& attribution = KvSingularManager::Instance();
    // Until the service has been initialised, nothing is sent to it. The event in the game's own
    // analytics doesn't depend on this.
    if (!attribution.isSingularInitailzed) return;
    OzyX::AnalyticsHandler::SentEvent player;
    AnalyticsHandlerHelper::CreateAndInitParameter(player);
    // Just the common state is filled in here, so the places for the event's own values stay
    // empty. The purchase itself is handed over as a separate argument below.
    AnalyticsHandlerHelper::CommonParam(player, nullptr);
    // The name goes in front after CommonParam has run, because CommonParam counts places from the
    // start of the list. From here on index 0 is the name and place 13 is found at index 13;
    // inserting earlier would put the player's state one place off.
    player.insert(player.begin(), engine::ToName(EventType::IAP_Purchase_Complete));
    attribution.SendInAppPurchase(player[0], purchase, OzyX::AnalyticsHandler::NameValues(player, false));
}

} // namespace

// ---- The store.

void AnalyticsHandlerHelper::IAP_Purchase_Initiate(const std::string& productId, AnalyticsCommonData* commonData) {
    // The leading true takes the place where IAP_Purchase_Complete has its success flag, so the
    // product is second and the screens are third in both events.
    LogEvent(EventType::IAP_Purchase_Initiate, Values(true, productId, WriteScreens()), commonData);
}

void AnalyticsHandlerHelper::IAP_Purchase_Complete(const PurchaseResult& aResult, AnalyticsCommonData* commonData) {
    const ShopPurchase& product = aResult.Product;
    LogEvent(EventType::IAP_Purchase_Complete,
             Numbered({{1, aResult.IsSuccess},
                       {2, product.productId},
                       {3, WriteScreens()},
                       {4, product.orderId},
                       {5, product.currency},
                       {6, product.price},
                       {11, "Source"}}),
             commonData);
    // A failed purchase is logged above but not reported as revenue.
    if (aResult.IsSuccess) ReportRevenue(product);
}

void AnalyticsHandlerHelper::Store_Purchase_Initiate(const std::string& itemIdItemNameItemCategory,
                                                     bool isInsufficientCurrencyPopupShown, const std::string& source,
                                                     const std::string& featuredSuperstarName,
                                                     AnalyticsCommonData* commonData) {
    // A free item and one paid for with "AD" are both written as "Watch_Ad" in place 4. What tells
    // them apart is place 1, which reads "True|True" for the free one. The featured places stay
    // empty unless a superstar's name is passed.
    const bool isFree = source == "FREE", isFeatured = !featuredSuperstarName.empty();
    LogEvent(EventType::Store_Purchase_Initiate,
             Numbered({{1, isFree ? "True|True" : "True"},
                       {2, itemIdItemNameItemCategory},
                       {4, isFree || source == "AD" ? "Watch_Ad" : source},
                       {5, GetSeasonProgress().day},
                       {7, isFeatured ? "true" : ""},
                       {8, featuredSuperstarName},
                       {10, isInsufficientCurrencyPopupShown},
                       {11, "Sink"}}),
             commonData);
}

// Logs the outcome, failed purchases included. What was bought is taken from the market's reply if
// possible, else from the caller's description.
void AnalyticsHandlerHelper::Store_Purchase_Complete(bool isSuccess, bool isDailyStoreItem,
                                                     const std::string& itemIdItemNameItemCategory,
                                                     const std::string& source, const std::string& itemQuantity,
                                                     const JsonMarketData::VaskMarketItemBuy* data,
                                                     bool isCharacterLiquidated, bool isStaminaPackLiquidated,
                                                     AnalyticsCommonData* commonData) {
    const char* price = source == "FREE" ? "|FREE" : source == "Ad" ? "|AD" : "|PAID";
    // The caller's description comes first, with the way of paying added to the quantity: "5" from
    // the source "FREE" becomes "5|FREE".
    Bought bought{itemIdItemNameItemCategory, itemQuantity + price};
    // The reply replaces the description only after a success and only if it lists something. Both
    // texts are then replaced together, so items and amounts keep matching, and the suffix for the
    // way of paying goes with them.
    if (data && data->data && isSuccess)
        if (Bought listed = ListBought(*data->data); !listed.items.empty()) bought = std::move(listed);
    LogEvent(EventType::Store_Purchase_Complete,
             Numbered({{1, ToValue(isSuccess) + (isDailyStoreItem ? "|TRUE" : "")},
                       {2, bought.items},
                       {3, bought.amounts},
                       {4, source},
                       {5, GetSeasonProgress().day},
                       {9, isCharacterLiquidated},
                       {10, isStaminaPackLiquidated},
                       {11, "Source"}}),
             commonData);
}

void AnalyticsHandlerHelper::Seasonpass_Purchase(bool isSuccess, const std::string& itemId,
                                                 const JsonMarketData::VaskMarketItemBuy*,
                                                 AnalyticsCommonData* commonData) {
    // Failed purchases are logged too; the success flag shares place 1 with the season's id. Place
    // 4 is the number of superstars the player owns at this moment.
    LogEvent(EventType::Seasonpass_Purchase,
             Numbered({{1, Parts(SeasonManager::Instance().m_seasonId, isSuccess)},
                       {2, Parts(itemId, "SeasonPass")},
                       {3, GetSeasonProgress().milestone_details.current_milestone},
                       {4, static_cast<int>(CharacterManager::Instance().OwnedSuperStars().size())},
                       {6, GetSeasonProgress().day},
                       {11, "Source"}}),
             commonData);
}

// ---- Cases.

void AnalyticsHandlerHelper::Racecase_Unlock(const LastUnlockedChestInfo& aChestInfo, AnalyticsCommonData* commonData) {
    // RaceChestManager::Instance must exist by now. An unknown chest id is allowed: the event is
    // still logged, with an empty name.
    const Chest* chest = RaceChestManager::Instance->GetChestByID(aChestInfo.chestOpened);
    std::vector<Param> values{{1, GetCurrentTime()},
                              {2, chest ? chest->chestName : ""},
                              {3, aChestInfo.insufficientCurrency ? "TRUE" : "FALSE"},
                              {11, "Sink"}};
    // Key, cost and present balance are added for chests of the MANUAL type alone. With a cost of
    // 2 and 5 keys held now, places 5 and 6 read 2 and 5; for other chests places 4 to 6 stay
    // empty.
    if (chest && chest->boxType == ChestOpenType::MANUAL)
        values.insert(values.end(),
                      {{4, chest->key_id}, {5, chest->keyCost}, {6, BackendDataManager::GetCurrency(chest->key_id)}});
    LogEvent(EventType::Racecase_Unlock, Numbered(values), commonData);
}

void AnalyticsHandlerHelper::Racecase_Unlock_Reward(const LastUnlockedChestInfo& aChestInfo,
                                                    AnalyticsCommonData* commonData) {
    const RaceChestManager& cases = *RaceChestManager::Instance;
    const Chest* chest = RaceChestManager::Instance->GetChestByID(aChestInfo.chestOpened);
    // The waiting time in place 1 is written for chests of the AUTO type; for others the place is
    // empty.
    const bool isTimed = chest && chest->boxType == ChestOpenType::AUTO;
    // Looks at the first liquidated item alone. The test for an empty list has to stay in front,
    // as front() on an empty list is undefined.
    const bool isSuperstarTurned =
        !cases.liquidated.empty() && CategoryOf(cases.liquidated.front().item_id) == GameItemCategory::CHARACTER;
    // The way of opening in place 3 is the first that matches, so the order of the tests matters:
    // with adWatched and IsRewardChest both set, "Watch_Ad" is written. "Waiting_Time" is what
    // remains when none of the flags is set. The currency and its amount depend on
    // openedByCurrency alone.
    LogEvent(EventType::Racecase_Unlock_Reward,
             Numbered({{1, isTimed ? ToValue(aChestInfo.waitingTime.TotalSeconds()) : ""},
                       {2, chest ? chest->chestName : ""},
                       {3, aChestInfo.adWatched          ? "Watch_Ad"
                           : aChestInfo.openedByCurrency ? "By_Currency"
                           : aChestInfo.IsRewardChest    ? "Inventory"
                                                         : "Waiting_Time"},
                       {4, aChestInfo.openedByCurrency ? "GEMS" : ""},
                       {5, aChestInfo.openedByCurrency ? std::to_string(aChestInfo.currencyAmount) : ""},
                       {9, isSuperstarTurned ? "TRUE" : "FALSE"},
                       {11, "Source"}}),
             commonData);
}

// ---- What comes in and goes out.

void AnalyticsHandlerHelper::Earn_Inventory_Item(const std::string& a_sourceName, AnalyticsCommonData* commonData) {
    // The event itself names just the origin. The items and amounts travel in commonData, so a
    // null there leaves them out.
    LogEvent(EventType::Earn_Inventory_Item, Numbered({{1, a_sourceName}, {11, "Source"}}), commonData);
}

void AnalyticsHandlerHelper::Spent_Inventory_Item(const std::string& a_sinkName, AnalyticsCommonData* commonData) {
    LogEvent(EventType::Spent_Inventory_Item, Numbered({{1, a_sinkName}, {11, "Sink"}}), commonData);
}

void AnalyticsHandlerHelper::Daily_Reward(const DailyLoginData& aDailyLoginData, const RewardItem& attribs,
                                          const std::string& aType, AnalyticsCommonData* commonData) {
    const DailyLoginDataData& logins = aDailyLoginData.data;
    // Any type other than "weekly" is handled as the monthly calendar.
    const bool isWeekly = aType == "weekly";
    const int today = isWeekly ? logins.current_weekly_login : logins.current_monthly_login;
    const auto& days = isWeekly ? logins.weekly : logins.monthly;
    // Counts the days before today, split by whether their gift was claimed; today is left out. On
    // day 4, with days 1 and 3 claimed, count(true) is 2 and count(false) is 1.
    const auto count = [&](bool isClaimed) {
        return static_cast<int>(std::ranges::count_if(
            days, [&](const WeeklyMonthlyData& day) { return day.day < today && day.claimed == isClaimed; }));
    };
    // Weekly logins add a flag to the day in place 2, which is set on day 7; the calendar writes
    // the day alone. Place 4 has the missed days first and the claimed ones second.
    std::vector<Param> values{{1, isWeekly ? "Daily" : "Calender"},
                              {2, isWeekly ? std::to_string(today) + "||" + ToValue(today == 7) : ToValue(today)},
                              {4, Parts(count(false), count(true))},
                              {11, "Source"}};
    // Characters and stamina packs are the gifts checked for liquidation. If there is neither
    // among them, places 9 and 10 stay empty.
    for (const GameItem& gift : Items(attribs.inventory)) {
        const std::string category = CategoryOf(gift.id);
        if (category == GameItemCategory::CHARACTER) values.emplace_back(10, WriteLiquidation(gift.id));
        if (category == GameItemCategory::STAMINA_PACK) values.emplace_back(9, WriteLiquidation(gift.id));
    }
    LogEvent(EventType::Daily_Reward, Numbered(values), commonData);
}

void AnalyticsHandlerHelper::Inbox_Msg(bool isReceived, bool read, bool click_Action,
                                       const std::string& remaining_Expire_Time, const std::string& inbox_Type,
                                       const std::string& message_ID, AnalyticsCommonData* commonData) {
    LogEvent(EventType::Inbox_Msg,
             Values(isReceived, read, click_Action, remaining_Expire_Time, inbox_Type, message_ID), commonData);
}

void AnalyticsHandlerHelper::Inbox_Reward(AnalyticsCommonData* commonData) {
    // There are no values of its own, so all the event tells is the common state and what
    // commonData holds.
    LogEvent(EventType::Inbox_Reward, {}, commonData);
}

// ---- Advertisements.

void AnalyticsHandlerHelper::Interstitial_Ads(const std::string& sourceName, const std::string& screenName,
                                              AnalyticsCommonData* commonData) {
    // The game mode isn't passed in but read at the time of the call, so it is the one selected
    // then.
    LogEvent(EventType::Interstitial_Ads,
             Values(sourceName, screenName, GamePlayDataManager::Instance().m_selectedGameMode), commonData);
}

void AnalyticsHandlerHelper::Ad_Screen_Details(const std::string& sourceName, const std::string& screenName,
                                               AnalyticsCommonData* commonData) {
    LogEvent(EventType::Ad_Screen_Details, Values(sourceName, screenName), commonData);
}

void AnalyticsHandlerHelper::Ad_Click(const std::string& source, bool ad_ClickSuccess,
                                      AnalyticsCommonData* commonData) {
    LogEvent(EventType::Ad_Click, Values(source, ad_ClickSuccess), commonData);
}

void AnalyticsHandlerHelper::Ad_Watched(const std::string& source, bool ad_WatchedSuccess,
                                        AnalyticsCommonData* commonData) {
    // Place 4 tells whether the caller passed any data. An advertisement that wasn't watched
    // successfully brings nothing in, so place 11 is left empty for it.
    LogEvent(
        EventType::Ad_Watched,
        Numbered(
            {{1, source}, {2, ad_WatchedSuccess}, {4, commonData != nullptr}, {11, ad_WatchedSuccess ? "Source" : ""}}),
        commonData);
}
