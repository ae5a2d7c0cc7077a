#pragma once
// Keeps the reports of what players do, in a database of their own that holds no accounts. docs/analytics.md shows how
// to query it.
#include "Service.h"

#include <memory>
#include <mutex>

namespace SQLite {
class Database;
}

namespace service {

constexpr std::size_t MostAnalyticsBytes = 1 << 15; // of a report

class Analytics {
public:
    explicit Analytics(const Options& options);
    ~Analytics();

    enum class Report { Session, Event };
    // Takes a form-encoded body and returns the HTTP status; the reply has no text.
    int Take(Report report, const std::string& key, const std::string& body);

private:
    void Open();

    const std::string m_key, m_file;
    const int m_mostRows;
    std::mutex m_lock;
    std::unique_ptr<SQLite::Database> m_database; // made when the first report comes
};

} // namespace service
