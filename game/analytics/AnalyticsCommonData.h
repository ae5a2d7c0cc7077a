#pragma once
// A player's economy before a reported action, or what the action brings. The code that acts fills one and passes it to
// the event, which adds what the wallet holds by then to each figure.
#include "game/records/GameItem.h"

#include <vector>

struct RewardItem;

class AnalyticsCommonData {
public:
    int playerXP = 0, playerFlags = 0, playerTrophy = 0;
    int m_raceStaminaCost = 0;
    int m_campaignEnergy = 0;
    GameItem m_coinTypes{"COIN", 0}, m_gemsTypes{"GEMS", 0};
    std::vector<GameItem> m_enhancerKits, m_trainingKits, m_abilityMetals, m_raceKeys, m_raceCaseData, m_stamina;

    AnalyticsCommonData();
    explicit AnalyticsCommonData(const RewardItem& a_rewards);
    void Reset(); // all but the numbers
    // All cases, keys and stamina packs, with 0 units of each.
    void BuildRaceCaseData();
    void BuildRaceKeys();
    void BuildStamina();

    void SetCoins(int a_units);
    void SetGems(int a_units);
    void SetGenericItems(const RewardItem& a_rewards);
    void SetGenericItems(const std::vector<GameItem>& a_itemList);
    void SetGenericItems(const GameItem& a_item); // into the list of its kind
    void SetRaceKeys(const GameItem& a_item);
    void SetRaceCaseData(const GameItem& a_item);
    void SetStamina(const GameItem& a_item);       // by the pack's code
    void SetInventoryItem(const GameItem& a_item); // a stamina pack, by its id

    // As the events write them: id, units then and now.
    std::string GetEnhancerData() const;
    std::string GetTrainingData() const;
    std::string GetAbilityData() const;
    std::string GetRaceKeys() const;
    std::string GetRacecaseData() const;
    std::string GetStamina() const;
    std::string GetCampaignEnergy() const;
};
