#pragma once
// After a lost race: suggests to upgrade the superstar that rode it.
#include "game/shell/popups/UiPopup.h"

class OnLoseUpgradePromptPopup : public UiPopup {
public:
    engine::Ref<engine::Label> charcterName;
    engine::Ref<engine::Object> characterClassIcon, characterIcon;
    MORE_FIELDS(UiPopup, charcterName, characterClassIcon, characterIcon)
    MORE_HANDLERS(UiPopup, UpgradeNowButtonClicked)

    static void ShowAfterLoss(); // once for each lost race
    void UpgradeNowButtonClicked();
    void OnEnable() override;

private:
    std::string m_superstar; // id
};
