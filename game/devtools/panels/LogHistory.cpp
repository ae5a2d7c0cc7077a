#include "LogHistory.h"

#include "engine/core/TemplateFile.h"

using namespace engine;

REGISTER_COMPONENT(LogHistory)

void LogHistory::OnCreate() {
    WatchLog([this](LogLevel level, const std::string& text) { Keep(level, text); });
}
void LogHistory::OnDestroy() { WatchLog({}); }

void LogHistory::Keep(LogLevel level, const std::string& text) {
    constexpr std::size_t Most = 1000;
    const std::lock_guard lock(m_lock);
    ++m_version;
    if (!m_lines.empty() && m_lines.back().text == text) {
        ++m_lines.back().times;
        return;
    }
    m_lines.push_back({level, text});
    if (m_lines.size() > Most) m_lines.pop_front();
}

std::deque<LogHistory::Line> LogHistory::GetLines() const {
    const std::lock_guard lock(m_lock);
    return m_lines;
}

int LogHistory::GetVersion() const {
    const std::lock_guard lock(m_lock);
    return m_version;
}

void LogHistory::Clear() {
    const std::lock_guard lock(m_lock);
    ++m_version;
    m_lines.clear();
}
