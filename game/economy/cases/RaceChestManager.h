#pragma once
// The player's race chests: what there is, what waits, and what the last one held.
#include "Chest.h"
#include "engine/core/Component.h"

#include <map>

enum class RaceChestResponseType {
    eRaceChestStaticDataList,
    eRaceChestUserList,
    eBuyAutoRaceChestData,
    eBuyManualRaceChestData,
    eUnlockManualRaceChestData
};

struct LastUnlockedChestInfo { // for analytics
    std::string chestOpened{};
    bool adWatched = false;
    bool openedByCurrency = false;
    int currencyAmount = 0;         // gems
    engine::TimeSpan waitingTime{}; // since the last one of a free kind
    bool insufficientCurrency = false;
    bool IsRewardChest = false;
};

class RaceChestManager : public engine::Component {
public:
    static inline engine::Ref<RaceChestManager> Instance; // none before the player is logged in

    // To be set before each request. It stays set, and is also called for the lists that are read afterwards.
    engine::Event<bool, RaceChestResponseType> callback;
    void BuyChest(const std::string& lootbox_id, bool watchAds);
    void UnlockChest(const std::string& lootbox_id, const std::string& queue_id, bool useGems, bool isReward);
    bool IsOpening() const { return m_isOpening; } // or buying: a second press waits for the same answer
    void GetUserChestList();
    void GetRaceChestsAsReward() { GetUserChestList(); } // after a reward with chests

    std::vector<Chest>& GetAllChests() { return m_chests; } // in the order of display
    Chest* GetChestByID(std::string_view id);
    bool IsUserListLoaded() const { return m_isUserListLoaded; }

    void SelectChest(const std::string& id, bool isReward);
    Chest* GetSelectedChest() { return GetChestByID(m_selected); }
    bool IsRewardChestSelected = false; // a granted one of the selected kind

    // Contents of the chest that was opened last, and what the surplus items among them were turned into.
    std::optional<RewardItem> rewardsRecieved;
    std::vector<Liquidate_Item> liquidated;
    LastUnlockedChestInfo lastUnlockedChestInfo;

    bool ValidateBadgeInfo() const; // chests were granted that the player has not looked at
    bool IsNew(const Chest& chest) const;
    void ClearAllBadges();

    void OnCreate() override;
    void OnStart() override;

private:
    void LoadStaticData();
    void BuildChests(const std::vector<RaceChestStaticData>& catalogue);
    void ApplyUserList(const RaceChestUserList& list);
    template <class Reply>
    void TakeContents(const Reply& reply, RaceChestResponseType type);
    void AskAgain(int code); // after a refusal
    void Tell(bool isSuccess, RaceChestResponseType type);

    using Counts = std::map<std::string, std::size_t>; // granted chests by their kind
    Counts CountGranted() const;

    std::vector<Chest> m_chests;
    std::string m_selected;
    bool m_isUserListLoaded = false;
    bool m_isOpening = false;
    Counts m_seen;
};
