/*
 * Keeps the player's id in the engine's preferences; a reset also clears the keys and the
 * connected flag, which live in memory.
 */
#include "UserData.h"

#include "engine/storage/Preferences.h"

namespace OzyX {

std::string UserData::UserId() { return engine::Preferences::Get().GetText(USER_ID_PREF_KEY); }

void UserData::SetUserId(const std::string& id) { engine::Preferences::Get().SetText(USER_ID_PREF_KEY, id); }

void UserData::Reset() {
    engine::Preferences::Get().Delete(USER_ID_PREF_KEY);
    authKey.clear();
    facebookAccessToken.clear();
    isConnected = false;
}

} // namespace OzyX
