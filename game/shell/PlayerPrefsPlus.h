#pragma once
#include "engine/core/Json.h"

#include <string>

// Stores flags, numbers, texts and whole records as preferences.
struct PlayerPrefsPlus {
    static void SetInt(const std::string& key, int value);
    static void SetFloat(const std::string& key, float value);
    static void SetString(const std::string& key, const std::string& value);
    static void SetBool(const std::string& key, bool value);
    static int GetInt(const std::string& key, int otherwise = 0);
    static float GetFloat(const std::string& key, float otherwise = 0);
    static std::string GetString(const std::string& key, const std::string& otherwise = {});
    static bool GetBool(const std::string& key); // only a stored 1 is true
    static bool HasKey(const std::string& key);
    static void DeleteKey(const std::string& key);
    static void DeleteAll();

    // Records are stored as Base64 of their JSON. Despite their names, these two do not encrypt.
    template <class T>
    static std::string Encrypt(const T& object) {
        return ToStored(engine::ToJson(object));
    }
    template <class T>
    static std::optional<T> Decrypt(const std::string& text) {
        return engine::FromJson<T>(FromStored(text));
    }

    template <class T>
    static void SetObject(const std::string& key, const T& object) {
        SetString(key, Encrypt(object));
    }
    template <class T>
    static std::optional<T> GetObject(const std::string& key) {
        return Decrypt<T>(GetString(key));
    }
    template <class T>
    static T GetObject(const std::string& key, const T& otherwise) {
        return GetObject<T>(key).value_or(otherwise);
    }

private:
    static std::string ToStored(const std::string& json);
    static std::string FromStored(const std::string& text);
};

// Another name for the flags of PlayerPrefsPlus.
struct PlayerPrefExtention {
    static void SetBool(const std::string& key, bool value) { PlayerPrefsPlus::SetBool(key, value); }
    static bool GetBool(const std::string& key) { return PlayerPrefsPlus::GetBool(key); }
};
