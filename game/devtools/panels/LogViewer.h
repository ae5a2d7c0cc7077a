#pragma once
// Shows the log inside the game, with the latest line at the bottom.
#include "LogHistory.h"
#include "engine/core/Fields.h"
#include "engine/interface/Layouts.h"

class LogViewer : public engine::Component {
public:
    engine::Ref<engine::RowList> m_list;
    engine::Ref<engine::Toggle> m_debugLines;
    bool m_showsDebugLines = false; // from the start
    FIELDS(m_list, m_debugLines, m_showsDebugLines)
    HANDLERS(ShowDebugLines, Clear)

    void ShowDebugLines(bool isOn); // of the game and its client library, usually off
    void Clear();
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    void Fill(engine::Object& row, int index) const;
    engine::Ref<LogHistory> m_history;
    std::deque<LogHistory::Line> m_lines;
    int m_version = -1;
};
