#include "Preferences.h"

#include "Files.h"
#include "engine/core/Log.h"

#include <nlohmann/json.hpp>

#include <chrono>
#include <map>

namespace engine {

namespace {

using Clock = std::chrono::steady_clock;
constexpr std::chrono::seconds SaveDelay{2}; // many changes come together

struct Store {
    std::string file; // empty: in memory only
    std::map<std::string, std::variant<int, float, std::string>> values;
    bool isChanged = false;
    Clock::time_point saveAt;
};

Store& TheStore() {
    static Store store;
    return store;
}

template <class T>
T Read(const std::string& key, const T& otherwise) {
    const auto& values = TheStore().values;
    const auto it = values.find(key);
    const T* value = it == values.end() ? nullptr : std::get_if<T>(&it->second);
    return value ? *value : otherwise;
}

void MarkChanged(Store& store) {
    if (!store.isChanged) store.saveAt = Clock::now() + SaveDelay;
    store.isChanged = true;
}

template <class T>
void Write(const std::string& key, const T& value) {
    Store& store = TheStore();
    const auto [it, isNew] = store.values.try_emplace(key, value);
    if (!isNew && it->second == decltype(it->second)(value)) return;
    it->second = value;
    MarkChanged(store);
}

void ReadValues(const std::string& text, Store& store) {
    for (const auto& [key, value] : nlohmann::json::parse(text).get<std::map<std::string, nlohmann::json>>()) {
        if (value.is_string()) store.values[key] = value.get<std::string>();
        else if (value.is_number_integer()) store.values[key] = value.get<int>();
        else if (value.is_number_float()) store.values[key] = value.get<float>();
    }
}

std::string WriteValues(const Store& store) {
    nlohmann::json values = nlohmann::json::object();
    for (const auto& entry : store.values)
        std::visit([&](const auto& value) { values[entry.first] = value; }, entry.second);
    return values.dump(1, ' ', false, nlohmann::json::error_handler_t::replace);
}

} // namespace

Preferences& Preferences::Get() {
    static Preferences preferences;
    return preferences;
}

void Preferences::Open(const std::string& file) {
    Save();
    Store& store = TheStore();
    store = {.file = file, .values = {}, .saveAt = {}};
    if (file.empty() || !FileExists(file)) return;
    try {
        ReadValues(ReadFile(file), store);
    } catch (const std::exception& error) {
        store.values.clear();
        const bool isKept = MoveFile(file, file + ".broken");
        LogWarning("The settings could not be read and start afresh" +
                   (isKept ? "; the old ones are kept in " + file + ".broken: " : ": ") + error.what());
    }
}

void Preferences::Save() {
    Store& store = TheStore();
    if (!store.isChanged || store.file.empty()) return;
    store.isChanged = !WriteFile(store.file, WriteValues(store));
    if (!store.isChanged) return;
    LogOnce("The settings could not be saved to " + store.file);
    store.saveAt = Clock::now() + 10 * SaveDelay;
}

void Preferences::SaveSoon() {
    if (TheStore().isChanged && Clock::now() >= TheStore().saveAt) Save();
}

int Preferences::GetInt(const std::string& key, int otherwise) const { return Read(key, otherwise); }
float Preferences::GetFloat(const std::string& key, float otherwise) const { return Read(key, otherwise); }
std::string Preferences::GetText(const std::string& key, const std::string& otherwise) const {
    return Read(key, otherwise);
}
void Preferences::SetInt(const std::string& key, int value) { Write(key, value); }
void Preferences::SetFloat(const std::string& key, float value) { Write(key, value); }
void Preferences::SetText(const std::string& key, const std::string& value) { Write(key, value); }
bool Preferences::Has(const std::string& key) const { return TheStore().values.contains(key); }

void Preferences::Delete(const std::string& key) {
    if (TheStore().values.erase(key)) MarkChanged(TheStore());
}

void Preferences::DeleteAll() {
    TheStore().values.clear();
    MarkChanged(TheStore());
}

} // namespace engine
