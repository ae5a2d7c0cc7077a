#pragma once
// Stores values in the player's account and reads them again. ./play --scene SaveGameTest
#include "Harness.h"
#include "engine/core/Fields.h"

#include <string>

namespace OzyX {

class SaveGameTest : public Harness {
public:
    struct Currency {
        int coins = 110;
        FIELDS(coins)
    };
    struct PlayerProfile {
        std::string userName = "Sample Rider";
        Currency currency;
        FIELDS(userName, currency)
    };
    struct SaveData {
        PlayerProfile playerProfile;
        FIELDS(playerProfile)
    };
    FIELDS()
    HANDLERS(LoadProgress, SaveProgress, Save, Load)

    void LoadProgress();
    void SaveProgress();
    void Save(); // saves the whole record, then calls Load
    void Load();

private:
    void Begin() override;
};

} // namespace OzyX
