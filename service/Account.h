#pragma once
// One player's state during one event.
#include "Database.h"

namespace service {

class Account {
public:
    Account(Database& database, std::string user) : m_database(database), m_user(std::move(user)) {}
    const std::string& GetId() const { return m_user; }

private:
    Database& m_database;
    std::string m_user;
};

} // namespace service
