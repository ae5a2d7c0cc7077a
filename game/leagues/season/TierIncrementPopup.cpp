#include "TierIncrementPopup.h"

#include "TierIncrement.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/storage/Preferences.h"
#include "game/backend/BackendDataManager.h"
#include "game/shell/popups/PopupManager.h"

using namespace engine;

REGISTER_COMPONENT(TierIncrementPopup)

bool TierIncrementPopup::ShowIfReached() {
    constexpr const char *SeenSeason = "TierSeenSeason", *SeenTiers = "TiersSeen";
    const auto& progression = BackendDataManager::instance->usersSeasonProgression;
    if (!progression) return false;
    const int reached = TierIncrement::CountReached();
    Preferences& seen = Preferences::Get();
    const std::string& season = progression->data.season_end_time; // differs in each season
    const std::string before = seen.GetText(SeenSeason);
    const int known = before == season ? seen.GetInt(SeenTiers) : before.empty() ? reached : 0;
    seen.SetText(SeenSeason, season);
    seen.SetInt(SeenTiers, reached);
    if (reached <= known) return false;
    PopupManager::Instance->ShowToClose(ePopupName::TierIncrementPopup);
    return true;
}
