#include "RaceChestManager.h"

#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/ServerCall.h"
#include "game/backend/ozyx/GameData.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/partners/ads/AdsManager.h"
#include "game/progression/ChallengeId.h"
#include "game/progression/CharacterManager.h"
#include "game/progression/GameItemCategory.h"
#include "game/shell/GameManager.h"
#include "game/shell/Utilities.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(RaceChestManager)

namespace {

using Type = RaceChestResponseType;

DateTime ReadDate(const std::string& text) { return DateTime::Parse(text).value_or(DateTime()); }

// Replies that lack their data count as failures.
template <class Reply, class Success>
ServerCall::Take TakeWhole(Success success) {
    return TakePart<Reply>(std::move(success), [](const Reply& reply) { return reply.data ? &reply : nullptr; });
}

} // namespace

void RaceChestManager::OnCreate() {
    if (!ClaimInstance(Instance)) return;
    GameManager::OnCasesGranted.Add(this, &RaceChestManager::GetRaceChestsAsReward);
    Utilities::OnAskedForCase.Add(this,
                                  [this](std::string_view id, bool& isCase) { isCase = GetChestByID(id) != nullptr; });
}

void RaceChestManager::OnStart() { LoadStaticData(); }

Chest* RaceChestManager::GetChestByID(std::string_view id) {
    const auto found = std::ranges::find(m_chests, id, &Chest::chest_id);
    return found == m_chests.end() ? nullptr : &*found;
}

void RaceChestManager::SelectChest(const std::string& id, bool isReward) {
    m_selected = id;
    IsRewardChestSelected = isReward;
}

void RaceChestManager::Tell(bool isSuccess, Type type) {
    if (type != Type::eRaceChestStaticDataList && type != Type::eRaceChestUserList) m_isOpening = false;
    callback.Raise(isSuccess, type);
}

// ---- What there is.

void RaceChestManager::LoadStaticData() {
    const auto keep = [this](const RaceChestStaticDataList& file) {
        BuildChests(file.data);
        if (!m_chests.empty()) GetUserChestList();
        Tell(true, Type::eRaceChestStaticDataList);
    };
    OzyXManager::instance->LoadChestsStaticData(
        IfAlive(this, keep), IfAlive(this, [this](int) { Tell(false, Type::eRaceChestStaticDataList); }));
}

void RaceChestManager::BuildChests(const std::vector<RaceChestStaticData>& catalogue) {
    m_chests.clear();
    for (const RaceChestStaticData& entry : catalogue) {
        const auto type = FromName<ChestOpenType>(entry.box_type);
        const auto place = FromName<ChestPlacementTag>(entry.placement_tag);
        if (!type || !place) {
            LogWarning("LOOTBOX.json: " + entry.id + " has the unknown type " + entry.box_type + " or place " +
                       entry.placement_tag);
            continue;
        }
        Chest& chest = m_chests.emplace_back();
        chest.chestName = entry.name;
        chest.chest_id = entry.id;
        chest.boxType = *type;
        chest.placementTag = *place;
        chest.key_id = entry.key_type;
        chest.keyCost = entry.key_cost;
        chest.gemRequiredPerMin = entry.unlock_min_per_gem;
        chest.Reset();
    }
}

void RaceChestManager::GetUserChestList() {
    if (m_chests.empty()) return LoadStaticData(); // they did not come at the start
    const auto keep = [this](const RaceChestUserListResponseData& reply) {
        if (reply.data) ApplyUserList(*reply.data);
        Tell(true, Type::eRaceChestUserList);
    };
    OzyXManager::instance->GetRaceChestUserList(IfAlive(this, keep),
                                                IfAlive(this, [this](int) { Tell(false, Type::eRaceChestUserList); }));
}

void RaceChestManager::ApplyUserList(const RaceChestUserList& list) {
    if (const auto now = DateTime::Parse(list.current_time)) OzyX::GameData::Instance().SetServerTime(*now);
    for (Chest& chest : m_chests) chest.Reset();
    const auto setTimer = [](Chest& chest, const std::string& end, bool isReady) {
        chest.unlockAt = ReadDate(end);
        chest.isReady = isReady;
        chest.inTimer = !isReady;
    };
    for (const AutoBoxTimmer& timer : list.auto_box_timer)
        if (Chest* chest = GetChestByID(timer.lootbox_id)) {
            chest->lastOpened = ReadDate(timer.last_opened);
            setTimer(*chest, timer.next_unlock, timer.is_ready);
        }
    for (const RaceChestQueue& entry : list.lootbox_queue)
        if (Chest* chest = GetChestByID(entry.lootbox_id)) {
            if (entry.credit_type == "REWARD") {
                chest->rewardChests.push_back(entry.queue_id);
                continue;
            }
            chest->queue_id = entry.queue_id;
            setTimer(*chest, entry.unlock_at, entry.is_ready);
        }
    for (const RaceChestChances& chances : list.chances)
        if (Chest* chest = GetChestByID(chances.lootbox_id)) chest->chestItems = chances;
    if (!std::exchange(m_isUserListLoaded, true)) ClearAllBadges(); // what was there at the start is not new
}

// ---- Buying and opening.

void RaceChestManager::BuyChest(const std::string& lootbox_id, bool watchAds) {
    if (std::exchange(m_isOpening, true)) return;
    const Chest* chest = GetChestByID(lootbox_id);
    lastUnlockedChestInfo = {.chestOpened = lootbox_id, .adWatched = watchAds};
    if (!chest) {
        LoadStaticData();
        return Tell(false, Type::eBuyAutoRaceChestData);
    }
    const bool isFree = chest->boxType == ChestOpenType::AUTO;
    const Type type = isFree ? Type::eBuyAutoRaceChestData : Type::eBuyManualRaceChestData;
    const auto onFailure = IfAlive(this, [this, type, isFree](int code) {
        AskAgain(code);
        if (isFree) AdsManager::KeepVideo(lastUnlockedChestInfo.chestOpened, code);
        lastUnlockedChestInfo.insufficientCurrency = !isFree;
        AnalyticsCommonData nothing;
        if (!isFree) AnalyticsHandlerHelper::Racecase_Unlock(lastUnlockedChestInfo, &nothing);
        Tell(false, type);
    });
    const ServerCall call{.event = "BuyRaceChest", .attributes = {lootbox_id}, .query = {{"watched-ad", watchAds}}};
    if (isFree) {
        using Reply = AutoRaceChestBuyResponseData;
        const bool isFirst = chest->lastOpened == DateTime();
        lastUnlockedChestInfo.waitingTime = isFirst ? TimeSpan() : Chest::Now() - chest->lastOpened;
        return call.SendOnce(
            TakeWhole<Reply>(IfAlive(this, [this, type](const Reply& reply) { TakeContents(reply, type); })),
            onFailure);
    }
    const auto onBought = [this, type](const ManualRaceChestBuyResponseData& reply) {
        ApiResponse::DataUpdatedResponse paid;
        paid.updated_wallet = reply.data->updated_wallet;
        GameManager::instance->UpdateLocalData(&paid, nullptr);
        AnalyticsCommonData spent;
        if (const Chest* bought = GetChestByID(lastUnlockedChestInfo.chestOpened))
            spent.SetGenericItems(GameItem{bought->key_id, bought->keyCost});
        AnalyticsHandlerHelper::Racecase_Unlock(lastUnlockedChestInfo, &spent);
        GetUserChestList();
        Tell(true, type);
    };
    call.SendOnce(TakeWhole<ManualRaceChestBuyResponseData>(IfAlive(this, onBought)), onFailure);
}

void RaceChestManager::UnlockChest(const std::string& lootbox_id, const std::string& queue_id, bool useGems,
                                   bool isReward) {
    if (std::exchange(m_isOpening, true)) return;
    const Chest* chest = GetChestByID(lootbox_id);
    lastUnlockedChestInfo = {.chestOpened = lootbox_id,
                             .openedByCurrency = useGems,
                             .currencyAmount = chest ? chest->GetGemsRequired() : 0,
                             .IsRewardChest = isReward};
    constexpr Type type = Type::eUnlockManualRaceChestData;
    OzyXManager::instance->UnlockManualRaceChest(
        queue_id, false, useGems,
        IfAlive(this,
                [this, lootbox_id, queue_id](const UnlockManualRaceChestResponseData& reply) {
                    if (Chest* opened = GetChestByID(lootbox_id)) opened->Forget(queue_id);
                    TakeContents(reply, type);
                }),
        IfAlive(this, [this](int code) {
            AskAgain(code);
            Tell(false, type);
        }));
}

// The chest may be open already, if only the answer got lost.
void RaceChestManager::AskAgain(int code) {
    if (OzyX::ResopnseCode::IsRefusal(code)) GetUserChestList();
}

// Takes surplus items out of GameManager's queue: the opening shows itself what they became.
template <class Reply>
void RaceChestManager::TakeContents(const Reply& reply, Type type) {
    GameManager& game = *GameManager::instance;
    game.UpdateLocalData(reply.data->user_data, reply.other_updates);
    rewardsRecieved = reply.data->lootbox_output;
    liquidated.clear();
    while (const auto item = game.GetLiquidateItem()) liquidated.push_back(*item);

    const auto isStar = [](const std::string& id) {
        return GameItemCategory::Instance().GetItemCategoryType(id) == GameItemCategory::CHARACTER;
    };
    AnalyticsCommonData gain(*rewardsRecieved);
    if (!liquidated.empty() && isStar(liquidated.front().item_id))
        gain.SetGenericItems(liquidated.front().liquidated_to);
    AnalyticsHandlerHelper::Racecase_Unlock_Reward(lastUnlockedChestInfo, &gain);
    if (type == Type::eBuyAutoRaceChestData) AnalyticsHandlerHelper::Earn_Inventory_Item("Race Case Type", &gain);
    for (const GameItem& item : Items(rewardsRecieved->inventory))
        if (isStar(item.id))
            AnalyticsHandlerHelper::Superstar_Unlock(
                "Race_Case", CharacterManager::Instance().GetMySuperStar(item.id).get(),
                std::ranges::count(liquidated, item.id, &Liquidate_Item::item_id) > 0);
    OnMenuDeed.Raise(CHALLENGE_ID::OPEN_ANY_LOOTBOX_X_TIMES_IN_PVP);
    GetUserChestList();
    Tell(true, type);
}

// ---- Badges.

RaceChestManager::Counts RaceChestManager::CountGranted() const {
    Counts counts;
    for (const Chest& chest : m_chests) counts[chest.chest_id] = chest.rewardChests.size();
    return counts;
}

bool RaceChestManager::IsNew(const Chest& chest) const {
    const auto seen = m_seen.find(chest.chest_id);
    return chest.rewardChests.size() > (seen == m_seen.end() ? 0 : seen->second);
}

bool RaceChestManager::ValidateBadgeInfo() const {
    return std::ranges::any_of(m_chests, [this](const Chest& chest) { return IsNew(chest); });
}

void RaceChestManager::ClearAllBadges() { m_seen = CountGranted(); }
