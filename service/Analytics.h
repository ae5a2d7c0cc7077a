#pragma once
// What players do, as their games report it. It has a file of its own: whoever asks it needs to know no account, and
// docs/analytics.md tells what to ask.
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
    // The body is a form, as browsers send it. Gives the HTTP status: nothing else is answered.
    int Take(Report report, const std::string& key, const std::string& body);

private:
    void Open();

    const std::string m_key, m_file;
    const int m_mostRows;
    std::mutex m_lock;
    std::unique_ptr<SQLite::Database> m_database; // made when the first report comes
};

} // namespace service
