#pragma once
// Reports network and server errors. During the game's start it has no buttons and closes when the network is back.
#include "UiPopup.h"

class GenericErrorPopUp : public UiPopup {
public:
    static inline engine::Ref<GenericErrorPopUp> Instance; // while it is displayed

    engine::Ref<engine::Object> m_closeButton, m_okButton;
    engine::Maybe<engine::Object> m_waiting; // a spinning wheel in place of the buttons
    MORE_FIELDS(UiPopup, m_closeButton, m_okButton, m_waiting)

    void OnEnable() override;
    void OnDisable() override;
};
