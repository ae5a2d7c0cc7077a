#pragma once
// The base of every screen. A screen is a layout file and a class with the screen's name; its settings for the screen
// controller are in the layout file.
#include "eHudStates.h"
#include "eScreens.h"
#include "eUiBgType.h"
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <any>

class UIScreen : public engine::Component {
public:
    bool activeOnAwake = false;                      // shows itself when it is created
    bool m_rememberHistory = true;                   // the back key returns here
    bool m_ignoreDeviceBackKey = false;              // OnBackKey alone decides
    bool m_clearHistory = false;                     // no way back from here
    bool m_overlayMask = true;                       // the loading overlay covers the switch to it
    eScreens m_forceFallBackScreen = eScreens::None; // where back leads without a history
    eUiBgType m_requiredBgType = eUiBgType::NONE;    // must be ready before it is displayed
    eHudStates m_hudState = eHudStates::HUD_DISABLE;
    FIELDS(activeOnAwake, m_rememberHistory, m_ignoreDeviceBackKey, m_clearHistory, m_overlayMask,
           m_forceFallBackScreen, m_requiredBgType, m_hudState)
    HANDLERS(ButtonClicked, PlayButtonGenericSound, ShowInfo)

    eScreens m_screenName = eScreens::None;
    eScreens previousScreen = eScreens::None;
    // From whoever opens it, set between ShowScreen and OnEnable.
    std::any m_customData_1, m_customData_2;
    void SetCustonData_1(std::any data) { m_customData_1 = std::move(data); }
    void SetCustonData_2(std::any data) { m_customData_2 = std::move(data); }

    // A screen that handles the back key itself answers true.
    virtual bool OnBackKey() { return false; }
    void ButtonClicked(const std::string& aButtonName); // for analytics: a text's key or a plain name
    void PlayButtonGenericSound();
    void ShowInfo(const std::string& popup); // by its name

    // Registers the screen and hides it. Overrides call it last.
    void OnCreate() override;
};
