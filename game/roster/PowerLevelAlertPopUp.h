#pragma once
// The chosen superstar is weaker than recommended: upgrade it, or race anyway.
#include "game/shell/popups/GenericInfoPopUp.h"

class PowerLevelAlertPopUp : public GenericInfoPopUp {
public:
    engine::Ref<engine::Object> m_imageTransform;
    engine::Ref<engine::Label> m_currentPower, m_recommendedPower;
    MORE_FIELDS(GenericInfoPopUp, m_imageTransform, m_currentPower, m_recommendedPower)
    MORE_HANDLERS(GenericInfoPopUp, UpgradeBtnClicked, ContinueAnywayBtnClicked)

    void RegisterMethods(std::function<void()> aContinueAnyway) { mContinueBtnClicked = std::move(aContinueAnyway); }
    void UpgradeBtnClicked();
    void ContinueAnywayBtnClicked();

    void OnEnable() override;

private:
    std::function<void()> mContinueBtnClicked;
};
