#include "GPGSAchievementsManager.h"

#include "engine/storage/Preferences.h"

using engine::Preferences;

namespace {
std::string KeyOf(ACHIEVEMENT_ID id) { return "ACHIEVEMENT_ID_" + engine::ToName(id); }
} // namespace

void GPGSAchievementsManager::UpdateAchievements(ACHIEVEMENT_ID achId, int incrementSteps) {
    Preferences::Get().SetInt(KeyOf(achId), GetSteps(achId) + incrementSteps);
}

int GPGSAchievementsManager::GetSteps(ACHIEVEMENT_ID achId) { return Preferences::Get().GetInt(KeyOf(achId)); }
