#pragma once
// Shows popups over any screen: a stack of which the top one is visible, and one reusable instance of each kind,
// made from "Popups/<name>".
#include "UiPopup.h"
#include "engine/core/Event.h"

#include <map>
#include <vector>

class PopupManager : public engine::Component {
public:
    static inline engine::Ref<PopupManager> Instance;
    static inline engine::Event<bool> ClosingPopUp; // after each popup that closes
    static inline engine::Event<> OnAllPopUpsClosed;

    // The popup is on screen when this returns; cast it to its class to fill in more. Null if there is no such popup.
    // Empty texts keep those of the layout.
    UiPopup* ShowPopup(ePopupName aPopupName, const std::string& aTextTitle = {}, const std::string& aTextBody = {},
                       bool aCanDissmissFromOutSide = false, int popupID = -1, std::function<void(int)> aResult = {},
                       std::any customData = {});
    // A popup that any button closes, if wanted with a report to analytics.
    UiPopup* ShowToClose(ePopupName aPopupName, bool isReported = false);
    static bool HasPopup(ePopupName aPopupName); // whether the game has it at all
    void Hide(bool aIsDestroy = false);          // always the top one
    void Close(const UiPopup& popup);            // also below others
    void HideUiPopup(bool aIsDestroy = false) { Hide(aIsDestroy); }
    void HideAll(bool aIsDestroy = false);
    bool IsPopup() const { return !m_popupStack.empty(); }
    UiPopup* GetCurrentPopup() const { return mCurrentPopup; }
    bool IsPopupInStack(const UiPopup* popup) const;
    bool OnBackKey();

    // Errors: only one of a kind is open at a time. A code above 0 is shown.
    void ShowNoInternetPopup();
    void ShowGenericApiFailError(bool a_isServer, int a_errorCode);
    void GenericErrorPopup(const std::string& a_message, int a_errorCode, const std::string& a_title);
    void RemoveInternetPopUp(); // closes all errors
    void ShowNoInternetPopup_();
    static bool IsDiskFull(); // the server inside the game then fails

    std::vector<ePopupName> m_requiredPopups; // made at the start
    FIELDS(m_requiredPopups)

    std::map<ePopupName, engine::Ref<UiPopup>> m_popupCollection;
    std::vector<engine::Ref<UiPopup>> m_popupStack; // the last is the top
    engine::Ref<UiPopup> mCurrentPopup;

    void OnCreate() override;

private:
    UiPopup* GetPopUpInstance(ePopupName name);
    UiPopup* LoadPopUp(ePopupName name);
    UiPopup* CopyPopup(const UiPopup& popup);
    bool IsErrorOpen(ePopupName name) const;
    bool m_isUncovering = false;
};
