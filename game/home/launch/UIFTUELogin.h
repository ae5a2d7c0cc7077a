#pragma once
// The pages that a new player sees before the first race: the privacy policy, the terms to agree to, and the start.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Button;
class Label;
class Toggle;
} // namespace engine

class UIFTUELogin : public engine::Component {
public:
    engine::Ref<engine::Object> privacyPolicyGO, termAndConditionsGO, loginPageGO;
    engine::Ref<engine::Label> descriptionOnPrivacyPolicyScreen, descriptionOnTermsAndConditionsScreen;
    engine::Ref<engine::Toggle> checkBoxOnTermsAndConditionsScreen;
    engine::Ref<engine::Button> continueButtonOnTermsConditionsScreen, m_guestButton;
    engine::Ref<engine::Toggle> m_toggle;  // hidden: whether the player registered before the game was out
    engine::Ref<engine::Label> m_nameText; // made up by the server; a button beside it opens the screen to change it
    FIELDS(privacyPolicyGO, termAndConditionsGO, loginPageGO, descriptionOnPrivacyPolicyScreen,
           descriptionOnTermsAndConditionsScreen, checkBoxOnTermsAndConditionsScreen,
           continueButtonOnTermsConditionsScreen, m_guestButton, m_toggle, m_nameText)
    HANDLERS(ContinueButtonOnPrivacyPolicyScreenPressed, ContinueButtonOnTermsAndConditionScreenPressed, OnValueChange,
             OnClickFBButton, OnClickGuestButton, ChooseName)

    void ContinueButtonOnPrivacyPolicyScreenPressed();
    void ContinueButtonOnTermsAndConditionScreenPressed();
    void OnValueChange();
    void OnClickFBButton(); // no button calls this yet
    void OnClickGuestButton();
    void ChooseName();

    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override;

private:
    void ShowPage(const engine::Object& page);
    void ShowTexts();

    engine::Ref<engine::Object> m_nameScreen;
};
