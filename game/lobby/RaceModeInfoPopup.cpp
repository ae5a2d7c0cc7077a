#include "RaceModeInfoPopup.h"

#include "RaceModePicture.h"
#include "RaceModeSign.h"
#include "RaceTypeData.h"
#include "engine/core/Maths.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Layouts.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/records/RaceMode.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/Utilities.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/scenes/SceneController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(RaceModeInfoPopup)

namespace {

// Some modes have fewer tips than others.
std::string DrawTip(const std::string& start) {
    constexpr int MostTips = 5;
    std::vector<std::string> tips;
    for (int i = 0; i < MostTips; ++i) {
        const std::string term = start + "Tip_" + std::to_string(i), text = LocalizationUtility::GetTermValue(term);
        if (!text.empty() && text != term) tips.push_back(text);
    }
    return tips.empty() ? "" : tips[static_cast<std::size_t>(Random::Range(0, static_cast<int>(tips.size())))];
}

} // namespace

void RaceModeInfoPopup::Show(const RaceTypeData& race) {
    auto* popup = dynamic_cast<RaceModeInfoPopup*>(PopupManager::Instance->ShowPopup(
        ePopupName::InfoPopUpRaceMode, {}, {}, true, 0, [](int) { PopupManager::Instance->Hide(); }));
    if (popup) popup->Init(race);
}

void RaceModeInfoPopup::Init(const RaceTypeData& race) {
    const RACE_MODE mode = Utilities::GetRaceMode(race.m_race_mode);
    const std::string start = "Info_Race_Mode_" + ToName(mode) + "_";
    raceModeBG->m_picture = PictureOf(mode);
    raceModeIcon->Show(mode);
    raceModeNameTxt->SetTerm(race.m_name);
    objectiveTxt->SetTerm(start + "Objective");
    rulesTxt->SetTerm(start + "rules");
    tipsTxt->SetText(DrawTip(start));
    ShowClasses(LocalizationUtility::GetTermValue(start + "Recom_Classes"));
}

void RaceModeInfoPopup::ShowClasses(const std::string& codes) {
    const std::pair<const char*, Object*> icons[] = {{"CHARACTER_GIANT", giantIcon},
                                                     {"CHARACTER_TECHNICIAN", technicianIcon},
                                                     {"CHARACTER_POWERHOUSE", powerHouseIcon},
                                                     {"CHARACTER_HIGH_FLYER", highFlyerIcon},
                                                     {"CHARACTER_STRIKER", strikerIcon}};
    for (const auto& [code, icon] : icons) icon->SetActive(false);
    for (const std::string& part : SplitText(codes, ',')) {
        const auto found =
            std::ranges::find(icons, Trim(part), [](const auto& each) { return std::string(each.first); });
        (found == std::end(icons) ? strikerIcon.Get() : found->second)->SetActive(true);
    }
}

void RaceModeInfoPopup::ClosePopup() {
    AnalyticsHandlerHelper::Popup_Action("RaceModeInfoPopup", ToName(SceneController::GetCurrentScreen()),
                                         "Click_Close");
    PopupManager::Instance->Hide();
}
