#include "Values.h"

#include "game/progression/MySuperStar.h"
#include "game/shell/scenes/SceneController.h"

std::string Summary(const MySuperStar& superstar) {
    return Parts(superstar.m_item_code, superstar.GetCurrentPower(), superstar.m_starLevel, superstar.m_stamina);
}

std::string ShortSummary(const MySuperStar& superstar) {
    return Parts(superstar.m_item_code, superstar.m_starLevel, superstar.m_stamina);
}

std::string CurrentScreenName() {
    const eScreens screen = SceneController::GetCurrentScreen();
    return screen == eScreens::None ? "" : engine::ToName(screen);
}
