/*
 * Keeps a stack of open popups above the screen, and a pool with one instance for each name that
 * has been asked for. ShowPopup takes the pooled instance, or a copy if that one is already on the
 * stack, switches off the popup beneath and puts the new one on top; Hide takes it off and
 * uncovers the next. The error methods go the same way with a shared id, by which errors are later
 * found and removed. mCurrentPopup follows the top but keeps its last value when the stack runs
 * empty, so whether a popup is open is judged by the stack.
 */
#include "PopupManager.h"

#include "ToastMessage.h"
#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "engine/storage/Files.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/scenes/SceneController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(PopupManager)

namespace {

// The error methods pass this as popupID. ShowPopup writes the id anew at each showing, so a
// pooled instance loses the mark as soon as it is shown for something else.
constexpr int ErrorPopupId = 404;
constexpr int NoInternetCode = 7860001;

// The label is optional in a layout, and an empty text leaves it untouched.
void Write(const Maybe<Label>& label, const std::string& text) {
    if (label && !text.empty()) label->SetText(text);
}

std::string Say(const std::string& text) { return LocalizationUtility::GetTermValue(text); }

// Text and label are looked up separately, so callers pass untranslated text. A code of 500 adds a
// second line that ends in ": 500"; a code of 0 adds nothing.
std::string WithCode(const std::string& text, int code) {
    return code > 0 ? Say(text) + "\n" + Say("Error Code") + ": " + std::to_string(code) : Say(text);
}

Template FindPopupTemplate(ePopupName name) { return FindTemplate("Popups/" + ToName(name)); }

// The same popups also ask questions, which must stay open when errors are closed.
bool IsError(const Ref<UiPopup>& popup) { return popup && popup->iPopupID == ErrorPopupId; }

} // namespace

// If the claim fails, no popups are made.
void PopupManager::OnCreate() {
    if (!ClaimInstance(Instance)) return;
    for (const ePopupName name : m_requiredPopups) GetPopUpInstance(name);
}

// An empty slot is filled on demand, so a name whose load failed is tried again at the next
// request. The reference into the std::map stays valid even if other names are added during the
// load.
UiPopup* PopupManager::GetPopUpInstance(ePopupName name) {
    Ref<UiPopup>& pooled = m_popupCollection[name];
    if (!pooled) pooled = LoadPopUp(name);
    return pooled;
}

bool PopupManager::HasPopup(ePopupName aPopupName) { return FindPopupTemplate(aPopupName) != nullptr; }

UiPopup* PopupManager::LoadPopUp(ePopupName name) {
    Object* object = GetWorld().Instantiate(FindPopupTemplate(name), &GetObject());
    UiPopup* popup = object ? object->Get<UiPopup>() : nullptr;
    if (!popup) {
        LogWarning("There is no popup called " + ToName(name));
        ToastMessage::ShowMessage(Say("KEY_DOOR_CLOSED"));
        GetWorld().Destroy(object);
        return nullptr;
    }
    object->m_name = ToName(name);
    // Switched off until ShowPopup, so that the popups made at the start do not appear.
    object->SetActive(false);
    popup->m_popupName = name;
    return popup;
}

UiPopup* PopupManager::ShowPopup(ePopupName aPopupName, const std::string& aTextTitle, const std::string& aTextBody,
                                 bool aCanDissmissFromOutSide, int popupID, std::function<void(int)> aResult,
                                 std::any customData) {
    UiPopup* popup = GetPopUpInstance(aPopupName);
    if (!popup) return nullptr;
    // Only switched off: it keeps its place in the stack, and Hide turns it on again.
    if (!m_popupStack.empty() && m_popupStack.back()) m_popupStack.back()->GetObject().SetActive(false);
    popup->_destroyOnClose = false;
    // Using the same instance twice would overwrite the callback and data of the showing that is
    // still open.
    if (IsPopupInStack(popup)) popup = CopyPopup(*popup);
    // Set before the activation: an error shown from within it sets this again, and that later
    // value must stand.
    mCurrentPopup = popup;

    Object& object = popup->GetObject();
    // Must come before SetActive, since OnEnable may read it. The texts follow after it and so
    // replace what the popup wrote there itself.
    popup->myCustonData = std::move(customData);
    const std::size_t below = m_popupStack.size();
    object.SetActive(true);
    popup->OnButtonAction = std::move(aResult);
    popup->_DestroyOnBack = aCanDissmissFromOutSide;
    popup->iPopupID = popupID;
    Write(popup->_TextTitle, aTextTitle);
    Write(popup->_TextBody, aTextBody);
    if (m_popupStack.size() > below) { // its start has led to an error, which stays above it
        // With A open and B starting, an error E shown by B makes the stack A, E; B then goes in
        // between, giving A, B, E. E stays both the top and mCurrentPopup.
        m_popupStack.insert(m_popupStack.end() - 1, popup);
        return popup;
    }
    object.SetSiblingIndex(GetObject().GetChildCount()); // above the others
    m_popupStack.emplace_back(popup);
    return popup;
}

// The callback ignores the button's number. The back key ends in the same callback through
// ButtonPressInvoke(0), so it is reported too.
UiPopup* PopupManager::ShowToClose(ePopupName aPopupName, bool isReported) {
    return ShowPopup(aPopupName, {}, {}, true, 0, [aPopupName, isReported](int) {
        if (isReported)
            AnalyticsHandlerHelper::Popup_Action(ToName(aPopupName), ToName(SceneController::GetCurrentScreen()),
                                                 "Click_Close");
        Instance->Hide();
    });
}

// A popup that is shown again while it is still open gets a second instance.
UiPopup* PopupManager::CopyPopup(const UiPopup& popup) {
    Object* object = GetWorld().Copy(popup.GetObject(), &GetObject());
    object->m_name = ToName(popup.m_popupName) + "NEW";
    UiPopup* copy = object->Get<UiPopup>();
    copy->m_popupName = popup.m_popupName;
    copy->_destroyOnClose = true;
    return copy;
}

// The stack is put in order before the events are raised, so listeners see the new state. It is
// tested again after ClosingPopUp, because a listener may have shown another popup by then.
void PopupManager::Hide(bool aIsDestroy) {
    if (!mCurrentPopup) return;
    if (!m_popupStack.empty()) m_popupStack.pop_back();
    Object& object = mCurrentPopup->GetObject();
    if (aIsDestroy || mCurrentPopup->_destroyOnClose) GetWorld().Destroy(&object);
    else object.SetActive(false);
    if (!m_popupStack.empty()) {
        mCurrentPopup = m_popupStack.back();
        // Set just around the activation; meanwhile IsErrorOpen answers true for every name.
        m_isUncovering = true;
        if (mCurrentPopup) mCurrentPopup->GetObject().SetActive(true);
        m_isUncovering = false;
    }
    ClosingPopUp.Raise(true);
    if (m_popupStack.empty()) OnAllPopUpsClosed.Raise();
}

// The top one goes through Hide, with its uncovering and events. One further down is taken off the
// stack without events; a copy is then destroyed, while a pooled instance stays for reuse. A popup
// that is not on the stack is left alone.
void PopupManager::Close(const UiPopup& popup) {
    if (!m_popupStack.empty() && m_popupStack.back() == &popup) return Hide();
    const auto closed = std::erase_if(m_popupStack, [&popup](const Ref<UiPopup>& shown) { return shown == &popup; });
    if (closed && popup._destroyOnClose) GetWorld().Destroy(&popup.GetObject());
}

void PopupManager::HideAll(bool aIsDestroy) {
    // Hide runs at least once, even if the stack is already empty.
    do Hide(aIsDestroy);
    while (!m_popupStack.empty());
}

bool PopupManager::IsPopupInStack(const UiPopup* popup) const {
    return std::ranges::any_of(m_popupStack, [popup](const Ref<UiPopup>& shown) { return shown == popup; });
}

// A popup that may not be dismissed still keeps the key from the screen below.
bool PopupManager::OnBackKey() {
    if (m_popupStack.empty()) return false;
    // The order counts: a popup that may not be dismissed is not even asked, and one that handles
    // the key itself needs nothing more.
    if (!mCurrentPopup || !mCurrentPopup->_DestroyOnBack || mCurrentPopup->OnBackKey()) return true;
    // With a callback, closing is left to it, just as after a tap on button 0.
    if (mCurrentPopup->OnButtonAction) mCurrentPopup->ButtonPressInvoke(0);
    else Hide();
    return true;
}

// Also finds errors below other popups: repeated requests would pile them up. A popup that asks the server again as it
// is uncovered would, without a connection, be covered again at once and never be left.
bool PopupManager::IsErrorOpen(ePopupName name) const {
    return m_isUncovering || std::ranges::any_of(m_popupStack, [name](const auto& popup) {
               return IsError(popup) && popup->m_popupName == name;
           });
}

void PopupManager::ShowNoInternetPopup() { ShowGenericApiFailError(false, NoInternetCode); }

void PopupManager::ShowGenericApiFailError(bool a_isServer, int a_errorCode) {
    LogError(a_isServer ? "The server answers with an error" : "There is no way to the server");
    // Tested first, because a full disk also makes the server inside the game fail, and the player
    // should then read the real cause.
    if (IsDiskFull()) return GenericErrorPopup("DISK_FULL", 0, "ERROR");
    if (IsErrorOpen(ePopupName::GenericErrorPopup)) return;
    std::string body = "Looks like you have weak/no Internet access.";
    if (a_isServer)
        body = "There was an unexpected error while trying to communicate with our server. Please relaunch the app "
               "under stable network.\nAll your progress is safe with us.";
    else if (GameManager::instance && GameManager::instance->m_gameState == eGameState::Launch)
        body = "Looks like you have weak/no Internet access, please try relaunching again in a stable network.\nAll "
               "your progress is safe with us.";
    ShowPopup(ePopupName::GenericErrorPopup, Say(a_isServer ? "Unknown Error" : "Network Error"),
              WithCode(body, a_errorCode), false, ErrorPopupId, [this](int) { Hide(); });
}

void PopupManager::GenericErrorPopup(const std::string& a_message, int a_errorCode, const std::string& a_title) {
    // The test goes by name, so this error and the one from ShowGenericApiFailError can be open
    // together.
    if (IsErrorOpen(ePopupName::GenericPopup)) return;
    ShowPopup(ePopupName::GenericPopup, Say(a_title), WithCode(a_message, a_errorCode), false, ErrorPopupId,
              [this](int) { Hide(); });
}

bool PopupManager::IsDiskFull() {
    constexpr std::uintmax_t Least = 1'000'000;
    return !HasRoom(DataFolder(), Least);
}

// Errors on top leave through Hide, those under another popup are cut out below. From error,
// question, error the loop removes the last and the second step the first, and the question stays
// on screen.
void PopupManager::RemoveInternetPopUp() {
    while (!m_popupStack.empty() && IsError(m_popupStack.back())) Hide();
    std::erase_if(m_popupStack, [this](const Ref<UiPopup>& covered) {
        if (IsError(covered) && covered->_destroyOnClose) GetWorld().Destroy(&covered->GetObject());
        // Read after the Destroy above: the entry goes whether its reference is still set or
        // already null.
        return !covered || IsError(covered);
    });
}

void PopupManager::ShowNoInternetPopup_() {
    ShowPopup(ePopupName::NoInternetPopup, Say("LOC_NO_INTERNET_TITLE"), Say("LOC_NO_INTERNET_BODY"), false,
              ErrorPopupId, [this](int) { Hide(); });
}
