#include "SuperstarRest.h"

#include "CharacterManager.h"
#include "engine/core/TemplateFile.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/ServerCall.h"
#include "game/backend/ozyx/GameData.h"
#include "game/records/GenericApiResponse.h"

#include <map>

using namespace engine;

REGISTER_COMPONENT(SuperstarRest)

namespace {

constexpr int RetrySeconds = 60;
constexpr int AfterCounter = 4; // seconds: the energy counter asks first, and reports what came back

using Condition = std::pair<int, int>; // stamina, and the bike's health
using Conditions = std::map<std::string, Condition>;

Condition GetCondition(const MySuperStar& star) { return {star.m_stamina, star.m_upgradeHealth}; }

Conditions ListConditions() {
    Conditions list;
    for (const auto& star : CharacterManager::Instance().OwnedSuperStars())
        list[star->m_characterId] = GetCondition(*star);
    return list;
}

// What has changed since the question, such as a repair, is newer than its answer. The rest of the record is left
// alone: an upgrade may be under way.
void Refresh(const SuperStarDetails& details, const Conditions& asked) {
    const auto star = CharacterManager::Instance().GetMySuperStar(details.item_id);
    if (!star || GetCondition(*star) == Condition(details.stamina, details.upgrade_health)) return;
    const auto before = asked.find(details.item_id);
    if (before != asked.end() && before->second != GetCondition(*star)) return;
    star->m_stamina = details.stamina;
    star->m_upgradeHealth = details.upgrade_health;
    star->OnSuperStarUpdated.Raise(*star);
    star->OnStaminaRefill.Raise(*star);
}

} // namespace

// Values from before a race are out of date.
void SuperstarRest::OnStart() {
    if (!OzyXManager::instance) return;
    AskForSuperstars();
    AskForEnergy();
}

void SuperstarRest::AskAgain(Question& question, int seconds) {
    if (seconds > 0) question.due = OzyX::GameData::ServerNow() + TimeSpan::FromSeconds(seconds);
}

// Game time stands still while the machine sleeps, and the riders rest.
void SuperstarRest::OnFrame() {
    for (Question* each : {&m_superstars, &m_energy}) {
        if (!each->due || *each->due > OzyX::GameData::ServerNow()) continue;
        each->due.reset();
        (this->*each->ask)();
    }
}

void SuperstarRest::AskForSuperstars() {
    const auto take = [this, asked = ListConditions()](const InventoryData& inventory) {
        for (const SuperStarDetails& details : inventory.owned_items) Refresh(details, asked);
        AskAgain(m_superstars, inventory.seconds_to_rest);
    };
    ServerCall{.event = "PlayerInventory", .isQuiet = true}.Send(
        TakeData<PlayerInventory>(IfAlive(this, take)),
        IfAlive(this, [this](int) { AskAgain(m_superstars, RetrySeconds); }));
}

void SuperstarRest::AskForEnergy() {
    const auto take = [this](const CampaignEnergy& answer) {
        CampaignEnergy& energy = BackendDataManager::instance->playerProfileData.data.energy;
        const int before = energy.energy;
        energy.Update(answer);
        if (energy.energy > before) OnEnergyGrown.Raise(before);
        const double rest = (energy.end_time - energy.current_time).TotalSeconds();
        AskAgain(m_energy, energy.energy < energy.max_energy ? std::max(1, static_cast<int>(rest) + AfterCounter) : 0);
    };
    using Reply = GenericApiResponseClass<CampaignEnergy>;
    ServerCall{.event = "FetchEnergy", .isQuiet = true}.Send(
        TakePart<Reply>(IfAlive(this, take),
                        [](const Reply& reply) { return reply.m_data ? &*reply.m_data : nullptr; }),
        IfAlive(this, [this](int) { AskAgain(m_energy, RetrySeconds); }));
}
