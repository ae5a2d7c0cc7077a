/*
 * Hands button presses to the callback given when the popup was shown, and ignores them if there
 * is none. The analytics report and the tap sound are handlers of their own, which
 * ButtonPressInvoke does not call.
 */
#include "UiPopup.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/audio/MasterAudioHelper.h"
#include "game/shell/LocalizationUtility.h"

using namespace engine;

REGISTER_COMPONENT(UiPopup)

void UiPopup::ButtonPressInvoke(int aBtnId) {
    const auto action = OnButtonAction; // copied: it may show this popup again, which replaces it
    if (action) action(aBtnId);
}

void UiPopup::ButtonClicked(const std::string& aButtonName) {
    AnalyticsHandlerHelper::Button_Clicked(LocalizationUtility::GetTermOrName(aButtonName));
}

void UiPopup::PlayButtonGenericSound() { MasterAudioHelper::PlaySound(GAME_SOUND::eBUTTON_TAP); }
