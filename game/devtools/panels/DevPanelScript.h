#pragma once
// The panel behind the race's developer button: test displays, winning or losing at once, and tests of external
// services.
#include "engine/core/Fields.h"
#include "engine/interface/Elements.h"

class DevPanelScript : public engine::Component {
public:
    engine::Ref<engine::Toggle> m_enableCameraEffectToggel, m_enableUITestValuesToggel, m_enableTesterUIValuesToggel,
        m_disableVFXToggel, m_frameSkipLayout, m_miniMapToggel;
    engine::Ref<engine::TextInput> m_frameSkiupValue;
    engine::Ref<engine::Label> m_vehDamageTextField;
    FIELDS(m_enableCameraEffectToggel, m_enableUITestValuesToggel, m_enableTesterUIValuesToggel, m_disableVFXToggel,
           m_frameSkipLayout, m_miniMapToggel, m_frameSkiupValue, m_vehDamageTextField)
    HANDLERS(ResetUser, OnClickClose, OnEnableCameraEffectValueChanged, OnEnableUITestValueChanged,
             OnEnableTesterUIValuesToggel, OnEnableVFXToggel, OnEnableFrameSkipToggel, OnFrameSkipValueChanged,
             OnDisableMiniMapToggel, OnWinClick, OnLoseClick, OnClickShowVehDamage, OnClickServerButton_ONE,
             OnClickServerButton_TWO, OnClickServerButton_THREE, OnClickServerButton_FOUR)

    void OnClickClose();
    void OnEnableCameraEffectValueChanged();
    void OnEnableUITestValueChanged();
    void OnEnableTesterUIValuesToggel();
    void OnEnableVFXToggel();
    void OnEnableFrameSkipToggel();
    void OnFrameSkipValueChanged();
    void OnDisableMiniMapToggel();
    void OnWinClick();
    void OnLoseClick();
    void OnClickShowVehDamage();

    void ResetUser();                 // the next start registers this device anew
    void OnClickServerButton_ONE();   // raises errors to test the crash reporter
    void OnClickServerButton_TWO();   // social login
    void OnClickServerButton_THREE(); // an advertisement
    void OnClickServerButton_FOUR();  // a rewarded one

    void OnEnable() override;
};
