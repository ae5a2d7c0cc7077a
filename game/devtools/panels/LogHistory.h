#pragma once
// Keeps the last lines of the log for LogViewer.
#include "engine/core/Component.h"
#include "engine/core/Log.h"

#include <deque>
#include <mutex>

class LogHistory : public engine::Component {
public:
    struct Line {
        engine::LogLevel level;
        std::string text;
        int times = 1; // repeated in a row
    };
    std::deque<Line> GetLines() const; // the oldest first
    int GetVersion() const;            // changes with the lines
    void Clear();
    void OnCreate() override;
    void OnDestroy() override;

private:
    void Keep(engine::LogLevel level, const std::string& text); // called on any thread
    mutable std::mutex m_lock;
    std::deque<Line> m_lines;
    int m_version = 0;
};
