#include "Values.h"

#include "game/progression/MySuperStar.h"
#include "game/shell/scenes/SceneController.h"

std::vector<std::string> Numbered(const std::vector<Param>& params) {
    constexpr std::size_t OwnValues = 11; // the common ones follow
    std::vector<std::string> values(OwnValues);
    for (const Param& param : params) values.at(param.number - 1) = param.text;
    return values;
}

std::string Summary(const MySuperStar& superstar) {
    return Parts(superstar.m_item_code, superstar.GetCurrentPower(), superstar.m_starLevel, superstar.m_stamina);
}

std::string ShortSummary(const MySuperStar& superstar) {
    return Parts(superstar.m_item_code, superstar.m_starLevel, superstar.m_stamina);
}

std::string ScreenName(eScreens screen) { return screen == eScreens::None ? "" : engine::ToName(screen); }

std::string CurrentScreenName() { return ScreenName(SceneController::GetCurrentScreen()); }
