#pragma once
// Small values that the game keeps between runs: one store, any text as key.
#include <string>
#include <variant>

namespace engine {

// A value of another kind reads as the default. Booleans are 1 and 0: only a stored 1 is true.
class Preferences {
public:
    static Preferences& Get();
    // Before this, or without a name, values stay in memory only. An unreadable file is kept aside.
    void Open(const std::string& file);
    void Save();     // does nothing when nothing has changed
    void SaveSoon(); // called once a frame, saves some time after a change

    int GetInt(const std::string& key, int otherwise = 0) const;
    float GetFloat(const std::string& key, float otherwise = 0) const;
    std::string GetText(const std::string& key, const std::string& otherwise = {}) const;
    void SetInt(const std::string& key, int value);
    void SetFloat(const std::string& key, float value);
    void SetText(const std::string& key, const std::string& value);
    bool Has(const std::string& key) const;
    void Delete(const std::string& key);
    void DeleteAll();
};

// For access tokens: the desktop's secret store, else memory for this run. Never in a file or a log.
class Secrets {
public:
    static void UseDesktop(); // until then, and where no desktop service runs, memory alone
    static std::string Get(const std::string& name);
    static void Set(const std::string& name, const std::string& value);
    static void Delete(const std::string& name);
};

} // namespace engine
