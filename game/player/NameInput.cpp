/*
 * Filters, checks and sends a player name. Each change of the text passes through Clean, and Send
 * refuses an empty or forbidden name or a second request while one is running. The server's reply
 * first updates the profile and tells listeners, then reaches this field through m_onAnswer if it
 * still exists.
 */
#include "NameInput.h"

#include "EnterNamePopup.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/Utilities.h"
#include "game/shell/popups/GenericPopup.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/popups/ToastMessage.h"

using namespace engine;

REGISTER_COMPONENT(NameInput)

namespace {

constexpr int LongestName = 16;

// Only unaccented Latin letters and digits pass, so spaces and each byte of a multi-byte character
// are dropped.
bool IsAllowed(char letter) {
    return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') || (letter >= '0' && letter <= '9');
}

// Works even if the field has been closed meanwhile.
void Take(const std::string& name) {
    BackendDataManager::instance->playerProfileData.data.username = name;
    EnterNamePopup::userNameUpdated.Raise(name);
    ToastMessage::ShowMessage(LocalizationUtility::GetTermValue("User name updated"), eToastTypes::POSITIVE);
}

// A name that already exists gets its own message; other codes share a general one.
void TellFailure(int code) {
    const auto say = [](LocalizeKey key) { return LocalizationUtility::GetTermValue(key); };
    const LocalizeKey reason = code == OzyX::ResopnseCode::ERR_USER_EXISTS
                                   ? LocalizeKey::KEY_MESSAGE_USER_ALREADY_EXISTS
                                   : LocalizeKey::UNKNOWN_ERROR_MSG;
    GenericPopup::Ask(say(LocalizeKey::KEY_TITLE_ERROR), say(reason), {}, [](int) { PopupManager::Instance->Hide(); });
}

} // namespace

void NameInput::OnEnable() {
    TextInput& field = *GetObject().Get<TextInput>();
    field.m_limit = LongestName;
    field.m_onChange.Hear(this, &NameInput::Clean);
}

// "Max 7!" becomes "Max7". Filtering that again changes nothing, so writing it back is stable.
void NameInput::Clean(const std::string& text) {
    std::string clean = text;
    std::erase_if(clean, [](char letter) { return !IsAllowed(letter); });
    Set(clean);
}

void NameInput::Set(const std::string& name) { GetObject().Get<TextInput>()->Set(name); }

// True means only that the request was sent; whether the name was taken comes later through
// m_onAnswer.
bool NameInput::Send() {
    const std::string name = GetObject().Get<TextInput>()->m_text;
    if (name.empty() || m_isSending) return false;
    if (Utilities::CheckForBadwordsAndCreateDisplayName(name)) {
        ToastMessage::ShowHint("Name_Not_Allowed");
        Set("");
        GetObject().Get<TextInput>()->Focus(true);
        return false;
    }
    m_isSending = true;
    // Shared by both outcomes, so a failure also ends the sending state and allows another try.
    const std::function<void(bool)> answer = IfAlive(this, [this](bool isTaken) {
        m_isSending = false;
        if (isTaken) Set(BackendDataManager::instance->playerProfileData.data.username);
        m_onAnswer.Raise(isTaken);
    });
    OzyXManager::instance->UpdateUserProfile(
        [answer](const UpdateProfileData& reply) {
            // Must come before the answer, which copies the name from the profile back into the
            // field.
            Take(reply.username);
            answer(true);
        },
        [answer](int code) {
            TellFailure(code);
            answer(false);
        },
        name);
    return true;
}
