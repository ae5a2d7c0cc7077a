/*
 * Looks up what a level unlocks and shows it in a popup. Announce asks FindNews for the first
 * match, opens the popup and hands the match to Show, which fills the texts and one of several
 * kinds of picture. The lookup reads lists held by the managers for campaigns, races and the
 * season, so its result depends on what they hold at that moment.
 */
#include "ContentUnlockPopup.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/campaign/CampaignManager.h"
#include "game/campaign/map/SightPicture.h"
#include "game/leagues/season/SeasonManager.h"
#include "game/lobby/RaceManager.h"
#include "game/lobby/RaceModePicture.h"
#include "game/lobby/RaceNews.h"
#include "game/progression/MiscDataManager.h"
#include "game/shell/GameManager.h"
#include "game/shell/Utilities.h"
#include "game/shell/popups/PopupManager.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(ContentUnlockPopup)

struct ContentUnlockPopup::News {
    std::string header{}, name{}, description{}; // texts' keys
    std::string symbol{};                        // where there is no picture
    PictureRef picture{};                        // drawn by the game
    std::string address{};                       // of a picture on the server that replaces it
    std::string sight{};                         // of a campaign's picture, see ShowSight
};

namespace {

// Only the first entry condition counts: an active campaign whose first value is "5" matches level
// 5.
bool IsOpenedBy(const CampaignData& campaign, int level) {
    return campaign.m_is_active && !campaign.m_entry_condition.empty() &&
           Utilities::ParseInt(campaign.m_entry_condition.front().m_value, 0) == level;
}

const RaceManager::RaceList& GetRaces() {
    RaceManager& races = RaceManager::Instance();
    return races.m_currentRaceList.empty() ? races.GetCurrentAvailableRaces("PVPRankedModesScreen")
                                           : races.m_currentRaceList;
}

} // namespace

// The order sets the priority, as only one piece of news is returned. A level that opens both a
// campaign and a race mode announces the campaign, and the mode is not marked as told.
std::optional<ContentUnlockPopup::News> ContentUnlockPopup::FindNews(int level) {
    for (const auto& campaign : CampaignManager::Instance().m_campaignList)
        if (IsOpenedBy(*campaign, level))
            return News{
                .header = campaign->m_name, .description = campaign->m_description, .sight = campaign->m_img_url};
    if (MiscDataManager::Instance().m_pvpUnlockLevel == level)
        return News{
            .header = "Multiplayer Unlocked", .description = "You have unlocked Multiplayer", .symbol = "podium"};
    for (const auto& race : GetRaces())
        if (race->m_isModeEnable && race->GetRequiredLevel() == level) {
            // This makes the lookup more than a query: call it only when the news is about to be
            // shown.
            RaceNews::MarkModeTold(level);
            return News{.header = "Race Mode Unlocked",
                        .name = race->m_name,
                        .description = race->m_description,
                        .picture = PictureOf(Utilities::GetRaceMode(race->m_race_mode)),
                        .address = race->m_img_url};
        }
    if (MiscDataManager::CHALLENGE_UNLOCK_LEVEL != level) return {};
    const auto& season = SeasonManager::Instance().m_fetchSeasonStaticData;
    const std::string folder = season ? season->data.asset_folder : "";
    // The folder needs its own trailing slash, since the file name is appended directly. Without a
    // folder the ticket symbol takes the picture's place.
    return News{.header = "Season Button and Battle Pass Unlocked",
                .description = "You have unlocked Season button and Battle Pass button",
                .symbol = folder.empty() ? "ticket" : "",
                .address = folder.empty() ? "" : folder + "logo_season.png"};
}

bool ContentUnlockPopup::Announce(int level) {
    const auto news = FindNews(level);
    if (!news) return false;
    auto* popup =
        dynamic_cast<ContentUnlockPopup*>(PopupManager::Instance->ShowToClose(ePopupName::ContentUnlockPopup));
    // The result is true even if no popup was obtained: it tells that the level unlocks something.
    if (popup) popup->Show(*news);
    return true;
}

// Sets each element even when its news is empty, so nothing from an earlier announcement remains.
void ContentUnlockPopup::Show(const News& news) {
    m_headerText->SetTerm(news.header);
    m_nameText->SetTerm(news.name);
    m_descriptionText->SetTerm(news.description);
    m_symbol->m_icon = news.symbol;
    m_symbol->GetObject().SetActive(!news.symbol.empty());
    m_image->m_picture = news.picture;
    // A campaign's picture takes a separate path; for other news the picture set above stands
    // until the one from the address replaces it.
    if (news.sight.empty()) GameManager::instance->m_imageDownloader.ShowIn(*m_image, news.address);
    else ShowSight(*m_image, news.sight);
}
