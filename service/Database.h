#pragma once
// All accounts in one SQLite file. Each has an identity and any number of records, kept as JSON by kind and name.
#include "engine/core/Json.h"

#include <memory>

namespace SQLite {
class Database;
class Statement;
class Transaction;
} // namespace SQLite

namespace service {

class Database {
public:
    explicit Database(const std::string& file);
    ~Database();

    // Everything between its making and Commit happens together or not at all.
    class Transaction {
    public:
        explicit Transaction(Database& database);
        ~Transaction();
        void Commit();

    private:
        std::unique_ptr<SQLite::Transaction> m_transaction;
    };

    void AddUser(const std::string& user, const std::string& device);
    bool HasUser(const std::string& user);
    std::string FindByDevice(const std::string& device); // empty: nobody's
    std::string FindByToken(const std::string& token);
    void SetDevice(const std::string& user, const std::string& device);
    void SetToken(const std::string& user, const std::string& token); // the former one ends
    std::vector<std::string> GetUsers();
    bool UseOrder(const std::string& order, const std::string& user); // of a store; false when it was used before

    template <class T>
    std::optional<T> Load(const std::string& user, const std::string& kind, const std::string& name = {}) {
        const std::string json = LoadText(user, kind, name);
        return json.empty() ? std::optional<T>() : engine::FromJson<T>(json);
    }
    template <class T>
    void Save(const std::string& user, const std::string& kind, const std::string& name, const T& record) {
        SaveText(user, kind, name, engine::ToJson(record));
    }
    void Delete(const std::string& user, const std::string& kind, const std::string& name = {});
    std::vector<std::string> GetNames(const std::string& user, const std::string& kind); // in the order they came

private:
    std::string LoadText(const std::string& user, const std::string& kind, const std::string& name);
    void SaveText(const std::string& user, const std::string& kind, const std::string& name, const std::string& json);

    template <class... Values>
    SQLite::Statement Ask(const char* sql, const Values&... values);

    std::unique_ptr<SQLite::Database> m_database;
};

} // namespace service
