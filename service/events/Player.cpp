// Who the player is and what he has.
#include "game/progression/PlayerProfile.h"
#include "service/Rule.h"
#include "service/Superstars.h"

namespace service {

namespace {

// What a new account starts with: enough for the first races and a first upgrade.
constexpr const char* FirstSuperstars[] = {"KORINNA_STAR_1", "MORTVALE_STAR_1"};
const std::vector<GameItem> FirstCurrencies{
    {"COIN", 500},       {"GEMS", 50}, {"COMMON_1_TRAINING", 10}, {"COMMON_ENHANCER", 6}, {"COMMON_UPGRADE_METAL", 8},
    {"ROAD_RACE_KEY", 5}};
constexpr int FullEnergy = 30;
constexpr int TutorialIsDone = 9;

PlayerProfileAPIData MakeProfile(const std::string& user) {
    PlayerProfileAPIData profile;
    profile.id = user;
    profile.username = "Rider" + user.substr(0, 4);
    profile.wallet.currencies = FirstCurrencies;
    profile.scores.LEVEL = 1;
    profile.energy.energy = profile.energy.max_energy = FullEnergy;
    profile.inventory.stamina = {{"STAMINA_PACK_BOTTLE", "STAMINA_PACK_BOTTLE", "STAMINA_PACK", 2}};
    profile.ftue_stage = TutorialIsDone;
    profile.joined_date = engine::DateTime::UtcNow().ToText();
    return profile;
}

void Equip(Account& account) {
    if (!account.GetNames("profile").empty()) return;
    account.Save("profile", MakeProfile(account.GetId()));
    for (const char* id : FirstSuperstars) account.Save("superstar", Superstars::Get().MakeNew(id), id);
}

} // namespace

RULE(PlayerProfile) {
    Equip(event.account);
    auto profile = event.account.Load<PlayerProfileAPIData>("profile");
    profile.energy.current_time = profile.energy.end_time = engine::DateTime::UtcNow();
    return Reply(profile);
}

RULE(PlayerInventory) {
    Equip(event.account);
    InventoryData inventory{event.account.GetId(), {}};
    for (const std::string& id : event.account.GetNames("superstar"))
        inventory.owned_items.push_back(event.account.Load<SuperStarDetails>("superstar", id));
    return Reply(inventory);
}

} // namespace service
