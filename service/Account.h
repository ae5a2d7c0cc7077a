#pragma once
// One player's state during one event.
#include "Database.h"

namespace service {

class Account {
public:
    Account(Database& database, std::string user) : m_database(database), m_user(std::move(user)) {}
    const std::string& GetId() const { return m_user; }

    // Records of the account, by kind and name. A missing one is read as a fresh one.
    template <class T>
    T Load(const std::string& kind, const std::string& name = {}) const {
        return m_database.Load<T>(m_user, kind, name).value_or(T{});
    }
    template <class T>
    void Save(const std::string& kind, const T& record, const std::string& name = {}) {
        m_database.Save(m_user, kind, name, record);
    }
    std::vector<std::string> GetNames(const std::string& kind) const { return m_database.GetNames(m_user, kind); }

private:
    Database& m_database;
    std::string m_user;
};

} // namespace service
