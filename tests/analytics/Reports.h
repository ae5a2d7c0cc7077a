#pragma once
// What a server has kept of its players' doings, for tests.
#include <SQLiteCpp/SQLiteCpp.h>

#include <string>
#include <vector>

// One text a row, its columns with bars between.
inline std::vector<std::string> Ask(const std::string& file, const std::string& question) {
    SQLite::Database database(file, SQLite::OPEN_READONLY, 5000);
    if (!database.tableExists("events")) return {}; // nobody has reported yet
    SQLite::Statement rows(database, question);
    std::vector<std::string> texts;
    while (rows.executeStep()) {
        std::string& text = texts.emplace_back();
        for (int i = 0; i < rows.getColumnCount(); ++i) text += (i ? "|" : "") + rows.getColumn(i).getString();
    }
    return texts;
}
