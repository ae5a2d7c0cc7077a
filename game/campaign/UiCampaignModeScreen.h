#pragma once
// The first choice on the way to a race: campaign or multiplayer.
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Image;
class Label;
} // namespace engine

class UiCampaignModeScreen : public UIScreen {
public:
    engine::Ref<engine::Object> UnlockAtLevelText, lockImage; // while multiplayer is locked
    engine::Ref<engine::Label> Level_Text;
    engine::Ref<engine::Image> CampaignImage, PvpImage;
    MORE_FIELDS(UIScreen, UnlockAtLevelText, lockImage, Level_Text, CampaignImage, PvpImage)
    MORE_HANDLERS(UIScreen, OnClick_CampaignSelectScreen, OnClick_RankedUnrankedScreen)

    void OnClick_CampaignSelectScreen();
    void OnClick_RankedUnrankedScreen();

    void OnEnable() override;
    void OnDisable() override;
};
