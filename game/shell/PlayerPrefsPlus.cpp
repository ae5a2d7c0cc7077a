#include "PlayerPrefsPlus.h"

#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"

using engine::Preferences;
using engine::Secrets;

namespace {
// The social network's token opens the player's account there.
bool IsCredential(const std::string& key) { return key == "K_FBUSER_TOKEN"; }
} // namespace

void PlayerPrefsPlus::SetInt(const std::string& key, int value) { Preferences::Get().SetInt(key, value); }
void PlayerPrefsPlus::SetFloat(const std::string& key, float value) { Preferences::Get().SetFloat(key, value); }
void PlayerPrefsPlus::SetBool(const std::string& key, bool value) { SetInt(key, value ? 1 : 0); }
int PlayerPrefsPlus::GetInt(const std::string& key, int otherwise) { return Preferences::Get().GetInt(key, otherwise); }
float PlayerPrefsPlus::GetFloat(const std::string& key, float otherwise) {
    return Preferences::Get().GetFloat(key, otherwise);
}
bool PlayerPrefsPlus::GetBool(const std::string& key) { return GetInt(key) == 1; }

void PlayerPrefsPlus::SetString(const std::string& key, const std::string& value) {
    if (IsCredential(key)) Secrets::Set(key, value);
    else Preferences::Get().SetText(key, value);
}

std::string PlayerPrefsPlus::GetString(const std::string& key, const std::string& otherwise) {
    if (!IsCredential(key)) return Preferences::Get().GetText(key, otherwise);
    const std::string secret = Secrets::Get(key);
    return secret.empty() ? otherwise : secret;
}

bool PlayerPrefsPlus::HasKey(const std::string& key) {
    return IsCredential(key) ? !Secrets::Get(key).empty() : Preferences::Get().Has(key);
}

void PlayerPrefsPlus::DeleteKey(const std::string& key) {
    if (IsCredential(key)) Secrets::Delete(key);
    else Preferences::Get().Delete(key);
}

void PlayerPrefsPlus::DeleteAll() {
    Preferences::Get().DeleteAll();
    Secrets::Delete("K_FBUSER_TOKEN");
}

std::string PlayerPrefsPlus::ToStored(const std::string& json) { return engine::ToBase64(json); }
std::string PlayerPrefsPlus::FromStored(const std::string& text) { return engine::FromBase64(text); }
