#pragma once
// One kind of race chest, and what the player has of it.
#include "engine/core/DateTime.h"
#include "engine/core/Names.h"
#include "game/records/RaceChestData.h"

NAMED_ENUM(ChestOpenType, AUTO, MANUAL) // free for an advertisement; bought with keys
NAMED_ENUM(ChestPlacementTag, LOOTBOX, CAMPAIGN)
enum class ChestState { Collecting, Timer, ClickToOpen, Collect };

class Chest {
public:
    std::string chestName; // text key
    std::string chest_id;
    ChestOpenType boxType = ChestOpenType::MANUAL;
    ChestPlacementTag placementTag = ChestPlacementTag::LOOTBOX;
    std::string key_id; // currency
    int keyCost = 0;
    int gemRequiredPerMin = 0; // minutes of the timer that one gem buys

    std::string queue_id; // of the one that the player has bought
    engine::DateTime lastOpened, unlockAt;
    bool isReady = false, inTimer = false;
    std::vector<std::string> rewardChests; // queue ids of granted ones, the next first
    RaceChestChances chestItems;           // what it may hold for this player

    static engine::DateTime Now(); // the server's: no change of the device's clock opens a chest

    // The first call after a timer has run out still returns Timer.
    ChestState GetState();
    int GetCurrentKeys() const;
    engine::TimeSpan GetTimeRemaining() const { return unlockAt - Now(); }
    int GetGemsRequired() const; // to open it now
    int CountWaiting(bool areGranted) const;

    void Forget(const std::string& queueId); // it has been opened
    void Reset();                            // to the state of a chest that the server does not mention
};
