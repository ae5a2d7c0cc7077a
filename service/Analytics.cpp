#include "Analytics.h"

#include "Content.h"
#include "Database.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/network/Http.h"
#include "engine/storage/Files.h"
#include "engine/text/Text.h"

#include <SQLiteCpp/SQLiteCpp.h>
#include <SQLiteCpp/VariadicBind.h>

#include <algorithm>
#include <filesystem>
#include <map>

namespace service {

namespace {

enum Status { Done = 200, BadRequest = 400, Forbidden = 403, TooLarge = 413, Failed = 500 };
constexpr std::size_t MostLetters = 2000; // of a value
constexpr int Patience = 5000;            // milliseconds, while others query the file

using Fields = std::vector<std::string>;

// Fields as the game names them; each is a column.
struct Kind {
    const char* table;
    Fields fields, needed;
};

Fields NameParameters() {
    Fields names;
    for (int i = 1; i <= 20; ++i) names.push_back("param" + std::to_string(i));
    return names;
}

const Kind& Find(Analytics::Report report) {
    static const Kind session{"sessions",
                              {"time_stamp", "device_id", "session_id", "user_code", "city", "country", "make_model",
                               "os", "language", "os_version", "game_id", "game_version", "source_of_acquisition"},
                              {"device_id", "session_id"}};
    static const Kind event = [] {
        Kind made{"events",
                  {"event_name", "time_stamp", "device_id", "session_id", "user_code", "game_id", "game_version"},
                  {"event_name", "device_id", "session_id"}};
        std::ranges::move(NameParameters(), std::back_inserter(made.fields));
        made.fields.push_back("advid");
        return made;
    }();
    return report == Analytics::Report::Session ? session : event;
}

std::string CreateTable(const Kind& kind) {
    std::string sql =
        std::string("CREATE TABLE IF NOT EXISTS ") + kind.table + " (id INTEGER PRIMARY KEY, received TEXT";
    for (const std::string& field : kind.fields) sql += ", " + field + " TEXT";
    return sql + ")";
}

std::string Insert(const Kind& kind) {
    std::string sql = std::string("INSERT INTO ") + kind.table + " VALUES (NULL, ?";
    for (std::size_t i = 0; i < kind.fields.size(); ++i) sql += ", ?";
    return sql + ")";
}

// Replaces broken UTF-8, which would make queries fail.
std::string Clean(std::string text) {
    std::ranges::replace_if(text, [](unsigned char letter) { return letter < ' '; }, ' ');
    return engine::FromJson<std::string>(engine::ToJson(text)).value_or("");
}

std::map<std::string, std::string> ReadForm(const std::string& body) {
    std::map<std::string, std::string> values;
    for (const std::string& field : engine::SplitText(body, '&')) {
        const auto equals = std::min(field.find('='), field.size());
        const auto read = [](std::string text) {
            std::ranges::replace(text, '+', ' ');
            return engine::UnescapeUrl(text);
        };
        values[read(field.substr(0, equals))] = equals < field.size() ? Clean(read(field.substr(equals + 1))) : "";
    }
    return values;
}

// A row's values; none if one is missing or too long. Fields without a column are left out.
std::optional<Fields> Choose(const Kind& kind, const std::map<std::string, std::string>& form) {
    Fields values;
    for (const std::string& field : kind.fields) {
        const auto found = form.find(field);
        values.push_back(found == form.end() ? "" : found->second);
        if (engine::CountLetters(values.back()) > MostLetters) return {};
        if (values.back().empty() && std::ranges::count(kind.needed, field)) return {};
    }
    return values;
}

// Lists what is for sale now, so that queries also find what nobody buys.
void ListOffers(SQLite::Database& database) {
    SQLite::Transaction change(database);
    database.exec("CREATE TABLE IF NOT EXISTS offers (id TEXT, cost_type TEXT, cost REAL, product TEXT);"
                  "DELETE FROM offers");
    SQLite::Statement insert(database, "INSERT INTO offers VALUES (?, ?, ?, ?)");
    for (const auto& tab : Content::Get().market.market_tabs)
        for (const auto& slot : tab.tab_items) {
            SQLite::bind(insert, slot.slot_config.id, slot.cost_type, static_cast<double>(slot.cost_value),
                         slot.package_ids.android);
            insert.exec();
            insert.reset();
        }
    change.commit();
}

} // namespace

Analytics::Analytics(const Options& options)
    : m_key(options.analyticsKey), m_file(options.analytics), m_mostRows(options.mostAnalytics) {}
Analytics::~Analytics() = default;

// Unlike accounts, a few reports may be lost in a power failure: this file need not wait for the disk.
void Analytics::Open() {
    if (m_database) return;
    engine::MakeFolder(std::filesystem::path(m_file).parent_path().string());
    if (const auto aside = SetAsideDamaged(m_file))
        engine::LogWarning("The players' reports are damaged. They are kept in " + *aside + ", and new ones begin.");
    auto database = std::make_unique<SQLite::Database>(m_file, SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE, Patience);
    database->exec("PRAGMA journal_mode = WAL; PRAGMA synchronous = OFF;");
    for (const Report report : {Report::Session, Report::Event}) database->exec(CreateTable(Find(report)));
    database->exec("CREATE INDEX IF NOT EXISTS event_names ON events (event_name)");
    ListOffers(*database);
    m_database = std::move(database);
}

int Analytics::Take(Report report, const std::string& key, const std::string& body) {
    if (!m_key.empty() && key != m_key) return Forbidden;
    if (body.size() > MostAnalyticsBytes) return TooLarge;
    const Kind& kind = Find(report);
    const auto values = Choose(kind, ReadForm(body));
    if (!values) return BadRequest;
    if (m_file.empty()) return Done; // reports are not kept
    const std::lock_guard lock(m_lock);
    try {
        Open();
        SQLite::Statement insert(*m_database, Insert(kind));
        insert.bind(1, engine::DateTime::UtcNow().ToText("yyyy-MM-dd HH:mm:ss"));
        for (std::size_t i = 0; i < values->size(); ++i) insert.bind(static_cast<int>(i) + 2, (*values)[i]);
        insert.exec();
        const std::string table = kind.table;
        SQLite::Statement forget(*m_database,
                                 "DELETE FROM " + table + " WHERE id <= (SELECT MAX(id) FROM " + table + ") - ?");
        forget.bind(1, m_mostRows);
        forget.exec();
        return Done;
    } catch (const std::exception& error) {
        engine::LogError(std::string("A report of what players do was lost: ") + error.what());
        return Failed;
    }
}

} // namespace service
