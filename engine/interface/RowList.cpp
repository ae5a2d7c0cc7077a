#include "Layouts.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"

#include <algorithm>

namespace engine {

REGISTER_COMPONENT(RowList)

float RowList::HeightOf(int index) const {
    if (m_heightOf) return m_heightOf(index);
    const Rect* rect = m_row->Get<Rect>();
    return rect ? rect->GetSize()[m_isHorizontal ? 0 : 1] : 0;
}

void RowList::SetRowCount(int count) {
    m_row->SetActive(false); // it is only copied
    m_count = std::max(count, 0);
    m_starts.assign(1, 0);
    for (int i = 0; i < m_count; ++i) m_starts.push_back(m_starts.back() + HeightOf(i) + (i + 1 < m_count ? m_gap : 0));
    Vec2 size = m_content->GetSize();
    size[m_isHorizontal ? 0 : 1] = m_starts.back();
    m_content->SetSize(size);
    const Vec2 offset = GetOffset();
    Shift(FindRest(offset) - offset);
    Show(true);
}

void RowList::RefreshVisible() { Show(true); }

void RowList::OnLateFrame() {
    ScrollView::OnLateFrame();
    Show(false);
}

Object& RowList::Take(int index) {
    auto free = std::ranges::find(m_rows, -1, &Row::index);
    if (free == m_rows.end()) {
        Object* made = GetWorld().Copy(*m_row, &m_content->GetObject());
        free = m_rows.insert(m_rows.end(), Row{-1, made});
    }
    free->index = index;
    return *free->object;
}

// Rows that came into view get an object that has left it.
void RowList::Show(bool fillsAll) {
    if (m_starts.empty()) return;
    const int axis = m_isHorizontal ? 0 : 1;
    const float view = GetObject().Get<Rect>()->GetSize()[axis], offset = GetOffset()[axis];
    const float from =
        m_isHorizontal ? -offset : m_starts.back() + offset - view; // of the rows' length, from its start
    const auto isSeen = [&](int index) {
        const auto i = static_cast<std::size_t>(index);
        return index < m_count && m_starts[i] < from + view && m_starts[i + 1] > from;
    };
    std::erase_if(m_rows, [](const Row& row) { return !row.object; });
    for (Row& row : m_rows)
        if (row.index >= 0 && !isSeen(row.index)) row.index = -1;
    const auto after = std::ranges::upper_bound(m_starts, from);
    for (int i = std::max(0, static_cast<int>(after - m_starts.begin()) - 1); isSeen(i); ++i) {
        const bool isNew = std::ranges::find(m_rows, i, &Row::index) == m_rows.end();
        if (!isNew && !fillsAll) continue;
        Object& object = isNew ? Take(i) : *std::ranges::find(m_rows, i, &Row::index)->object;
        Place(object, i);
        object.SetActive(true);
        if (m_fill) GetWorld().Guard(this, "filling a row", [&] { m_fill(object, i); });
    }
    for (const Row& row : m_rows)
        if (row.index < 0 && row.object) row.object->SetActive(false);
}

void RowList::Place(Object& object, int index) const {
    Rect* rect = object.Get<Rect>();
    if (!rect) return;
    const int axis = m_isHorizontal ? 0 : 1;
    const float start = m_starts[static_cast<std::size_t>(index)], edge = m_isHorizontal ? 0.0f : 1.0f;
    rect->m_anchorMin[axis] = rect->m_anchorMax[axis] = rect->m_pivot[axis] = edge;
    rect->m_position[axis] = m_isHorizontal ? start : -start;
    rect->m_size[axis] = HeightOf(index);
}

void RowList::ShowRow(int index) {
    if (index < 0 || index >= m_count) return;
    const auto i = static_cast<std::size_t>(index);
    const int axis = m_isHorizontal ? 0 : 1;
    const float view = GetObject().Get<Rect>()->GetSize()[axis];
    const float from = (m_starts[i] + m_starts[i + 1] - view) / 2; // the row is in the middle
    const Vec2 offset = GetOffset();
    Vec2 wanted = offset;
    wanted[axis] = m_isHorizontal ? -from : from + view - m_starts.back();
    m_velocity = {0, 0};
    StopSlide();
    Shift(FindRest(wanted) - offset);
    Show(false);
}

} // namespace engine
