#pragma once
// Explains a race mode: its objective and rules, the classes that suit it, and a tip.
#include "game/shell/popups/GenericInfoPopUp.h"

namespace engine {
class Image;
}

class RaceModeSign;
struct RaceTypeData;

class RaceModeInfoPopup : public GenericInfoPopUp {
public:
    engine::Ref<engine::Image> raceModeBG;
    engine::Ref<RaceModeSign> raceModeIcon;
    engine::Ref<engine::Label> raceModeNameTxt, objectiveTxt, rulesTxt, tipsTxt;
    engine::Ref<engine::Object> strikerIcon, giantIcon, technicianIcon, powerHouseIcon, highFlyerIcon;
    MORE_FIELDS(GenericInfoPopUp, raceModeBG, raceModeIcon, raceModeNameTxt, objectiveTxt, rulesTxt, tipsTxt,
                strikerIcon, giantIcon, technicianIcon, powerHouseIcon, highFlyerIcon)
    MORE_HANDLERS(GenericInfoPopUp, ClosePopup)

    static void Show(const RaceTypeData& race);
    void Init(const RaceTypeData& race);
    void ClosePopup();

private:
    void ShowClasses(const std::string& codes); // separated by commas
};
