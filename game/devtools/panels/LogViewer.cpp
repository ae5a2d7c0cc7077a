#include "LogViewer.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/text/Text.h"
#include "game/backend/ozyx/OzyLog.h"
#include "game/shell/Utilities.h"

using namespace engine;

REGISTER_COMPONENT(LogViewer)

void LogViewer::OnCreate() {
    m_history = GetWorld().FindFirst<LogHistory>();
    if (!m_history) m_history = &GetObject().Add<LogHistory>();
    m_list->m_fill = [this](Object& row, int index) { Fill(row, index); };
    if (m_showsDebugLines) ShowDebugLines(true);
}

void LogViewer::OnEnable() { m_debugLines->SetQuietly(Utilities::m_canDisplayLogs); }

void LogViewer::ShowDebugLines(bool isOn) { Utilities::m_canDisplayLogs = OzyLog::IsDubuggingOn = isOn; }
void LogViewer::Clear() { m_history->Clear(); }

void LogViewer::OnFrame() {
    const int version = m_history->GetVersion();
    if (std::exchange(m_version, version) == version) return;
    m_lines = m_history->GetLines();
    m_list->SetRowCount(static_cast<int>(m_lines.size()));
    m_list->RefreshVisible();
    if (!m_lines.empty() && !m_list->IsDragged()) m_list->ShowRow(static_cast<int>(m_lines.size()) - 1);
}

void LogViewer::Fill(Object& row, int index) const {
    static const Colour colours[] = {Hex(0xFFF8EC), Hex(0xFFC629), Hex(0xFF6A50)};
    const LogHistory::Line& line = m_lines.at(static_cast<std::size_t>(index));
    Label& label = FindNamed<Label>(row, "Text");
    label.m_colour = colours[static_cast<int>(line.level)];
    constexpr std::size_t Most = 300; // letters
    label.SetText((line.times > 1 ? std::to_string(line.times) + " x  " : "") +
                  FirstLetters(Replace(line.text, "\n", "  "), Most));
}
