#pragma once
// Reads the events that an analytics server has stored, for tests.
#include "engine/storage/Files.h"

#include <SQLiteCpp/SQLiteCpp.h>

#include <string>
#include <vector>

// Returns one text a row, with "|" between the columns.
inline std::vector<std::string> Ask(const std::string& file, const std::string& question) {
    std::vector<std::string> texts;
    if (!engine::FileExists(file)) return texts; // nobody has reported yet
    SQLite::Database database(file, SQLite::OPEN_READONLY, 5000);
    if (!database.tableExists("events")) return texts;
    SQLite::Statement rows(database, question);
    while (rows.executeStep()) {
        std::string& text = texts.emplace_back();
        for (int i = 0; i < rows.getColumnCount(); ++i) text += (i ? "|" : "") + rows.getColumn(i).getString();
    }
    return texts;
}
