#pragma once
// The base of every popup. Its buttons answer with a number: click="UiPopup.ButtonPressInvoke(0)"; 0 is what the
// back key presses.
#include "ePopupName.h"
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <any>
#include <functional>

namespace engine {
class Label;
}

class UiPopup : public engine::Component {
public:
    ePopupName m_popupName = ePopupName::NONE;
    engine::Maybe<engine::Label> _TextTitle, _TextBody;
    FIELDS(_TextTitle, _TextBody)
    HANDLERS(ButtonPressInvoke, ButtonClicked, PlayButtonGenericSound)

    // Set each time the popup is shown: the custom data before OnEnable, the rest right after it.
    std::any myCustonData;
    std::function<void(int)> OnButtonAction;
    int iPopupID = -1;
    bool _DestroyOnBack = false;  // the back key may dismiss it
    bool _destroyOnClose = false; // a copy, made because its kind was already open

    // A popup that handles the back key itself answers true.
    virtual bool OnBackKey() { return false; }
    void SetCustomData(std::any data) { myCustonData = std::move(data); }
    void ButtonPressInvoke(int aBtnId);
    void ButtonClicked(const std::string& aButtonName); // for analytics: a text's key or a plain name
    void PlayButtonGenericSound();
};
