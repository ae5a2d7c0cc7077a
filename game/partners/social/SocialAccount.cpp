/*
 * Ties the player's game account to his social network account. Connect logs in to the network
 * anew and Link sends the token to the server; TakeAnswer then ends the attempt, renews the server
 * login for one more try, or offers a switch if the social account already has a player. The
 * switch runs through AskForSwitch, LeaveGuest and Switch. m_isBusy keeps out a second attempt
 * meanwhile, so a branch that gives up must pass through Finish.
 */
#include "SocialAccount.h"

#include "FBHandler.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Text.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/FacebookConnectRequest.h"
#include "game/backend/ozyx/HostComponent.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/backend/ozyx/UserAuthenticationRequest.h"
#include "game/backend/ozyx/UserData.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/GenericPopup.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/popups/ToastMessage.h"
#include "game/shell/scenes/SceneController.h"
#include "game/shell/settings/UserReset.h"

using namespace engine;
using namespace OzyX;

namespace {

constexpr const char* Name = "K_USER_NAME";

std::string Say(const char* term) { return LocalizationUtility::GetTermValue(term); }

} // namespace

SocialAccount& SocialAccount::Instance() { return FindOrMake(sInstance, "SocialAccount"); }
// Without a name, the player was connected by another installation only.
bool SocialAccount::IsConnected() { return UserData::IsConnected() && !GetName().empty(); }
std::string SocialAccount::GetName() { return Preferences::Get().GetText(Name); }

// The name comes after the login.
void SocialAccount::OnCreate() {
    if (!ClaimInstance(sInstance)) return;
    // There is room for one callback, so this replaces any that was set before.
    FBWrapper::Instance().PlayerProfileRetrieved = IfAlive(this, [this] { m_onChanged.Raise(); });
}

void SocialAccount::Refresh() {
    if (!IsConnected()) return;
    // The listeners are told whatever the answer is.
    UserAuthenticationRequest().Execute(IfAlive(this, [this](const auto&) { m_onChanged.Raise(); }));
}

// Logs in anew, as an earlier login may be too old for the server.
void SocialAccount::Connect() {
    // Sets the flag and reads its old value in one step, so a second press during an attempt ends
    // here.
    if (std::exchange(m_isBusy, true)) return;
    m_onChanged.Raise();
    UserData::SetFacebookAccessToken({}); // with one, the request would only log in
    FBHandler& network = FBHandler::Instance();
    // The logout must come first: FBLogin returns without any answer when someone is logged in,
    // and m_isBusy would stay set.
    network.FBLogout();
    network.FBLogin(IfAlive(this, [this](bool isLoggedIn) {
        if (isLoggedIn) Link(true);
        else Finish("ACCOUNT_NOT_CONNECTED");
    }));
}

// mayLogIn is true for the first try and false after the server login was renewed. A server that
// answers "logged out" again thus ends the attempt instead of starting an endless round.
void SocialAccount::Link(bool mayLogIn) {
    FacebookConnectRequest()
        .SetAccessToken(FBHandler::_UserToken())
        .Execute(IfAlive(this, [this, mayLogIn](const Response& response) { TakeAnswer(response, mayLogIn); }));
}

void SocialAccount::TakeAnswer(const Response& response, bool mayLogIn) {
    const int code = response.status.code;
    if (code == ResopnseCode::SUCCESS) return Finish("ACCOUNT_CONNECTED", true);
    if (code == ResopnseCode::ERR_USER_EXISTS) {
        // The routine takes its text by value, because it may go on long after the response is
        // gone.
        StartRoutine(AskForSwitch(response.status.extra_data));
        return;
    }
    if (!mayLogIn || !IsLoggedOut(code)) return Finish("ACCOUNT_NOT_CONNECTED");
    UserAuthenticationRequest().Execute(IfAlive(this, [this](const auto&) { Link(false); }));
}

// Waits for the home screen: the answer may come in the middle of a race.
Routine SocialAccount::AskForSwitch(std::string player) {
    co_await Until([] { return SceneController::GetCurrentScreen() == eScreens::HomeScreen; });
    const auto onAnswer = IfAlive(this, [this](int button) {
        PopupManager::Instance->Hide();
        // Buttons count from 0 in the order given below, so 1 is the switch; any other answer
        // keeps the guest's account.
        if (button == 1) LeaveGuest();
        else Finish(nullptr);
    });
    // If the question can't be asked, no answer will come to free m_isBusy.
    if (!GenericPopup::Ask(Say("ACCOUNT_TITLE"), Format(Say("ACCOUNT_SWITCH_QUESTION"), {player}),
                           {Say("ACCOUNT_STAY"), Say("ACCOUNT_SWITCH")}, onAnswer))
        Finish(nullptr);
}

// Frees this device first: it would lead back to the guest's account whenever it registers anew.
void SocialAccount::LeaveGuest() {
    if (!UserReset::MayLeave()) return Finish("RESET_WAIT");
    UserReset::ShowWait(true);
    ::OzyXManager::instance->UpdateUser(IfAlive(this, [this] { Switch(); }),
                                        IfAlive(this, [this](int) { Finish("ACCOUNT_NOT_CONNECTED"); }));
}

void SocialAccount::Switch() {
    const auto onAnswer = [this](const Response& response) {
        if (response.status.code != ResopnseCode::SUCCESS) return Finish("ACCOUNT_NOT_SWITCHED");
        // Read before Leave and written back after it, so that the name outlasts what Leave
        // clears; without a name, IsConnected would be false.
        const std::string name = GetName();
        UserReset::Leave(UserData::UserId());
        Preferences::Get().SetText(Name, name);
    };
    // Unlike in Link, the present account is not to be linked: the server should answer with the
    // player who already has this social account.
    FacebookConnectRequest()
        .SetAccessToken(FBHandler::_UserToken())
        .ShouldLinkAccount(false)
        .Execute(IfAlive(this, onAnswer));
}

// Ends an attempt: allows the next one, takes the wait away and, unless connected, logs out of the
// network. A null term gives no message, as when the player chose to stay. The event comes last,
// so its listeners find m_isBusy already false.
void SocialAccount::Finish(const char* term, bool isConnected) {
    m_isBusy = false;
    UserReset::ShowWait(false);
    if (!isConnected) FBHandler::Instance().FBLogout();
    if (term) ToastMessage::ShowMessage(Say(term), isConnected ? eToastTypes::POSITIVE : eToastTypes::WARNING);
    m_onChanged.Raise();
}
