#pragma once
// Any values that are kept with the player's account, by key, with a copy on the device.
#include "Response.h"
#include "engine/core/Json.h"

namespace OzyX {

// Writes several keys at once: {"key": value}.
class SetStorageRequest {
public:
    SetStorageRequest& SetJsonData(const std::string& json) { return jsonData = json, *this; }
    void Execute(Callback onResponse) const;

private:
    std::string jsonData;
};

class GetStorageRequest {
public:
    GetStorageRequest& SetJsonData(const std::string& key) { return jsonData = key, *this; }
    void Execute(Callback onResponse) const;

private:
    std::string jsonData; // the key to read
};

class SaveDataRequest {
public:
    template <class T>
    SaveDataRequest(std::string name, const T& record) : key(std::move(name)), value(engine::ToJson(record)) {}
    SaveDataRequest& SetDoNotSaveToServer(bool isOn) { return doNotSaveToServer = isOn, *this; }
    void Save(Callback onResponse) const;
    void SaveInCache() const;

private:
    std::string key, value; // JSON
    bool doNotSaveToServer = false;
};

class LoadDataRequest {
public:
    explicit LoadDataRequest(std::string name) : key(std::move(name)) {}
    void Load(const Callback& onResponse) const; // from the device
    void LoadAsync(Callback onResponse) const;   // from the account; the device keeps the reply

private:
    std::string key;
};

} // namespace OzyX
