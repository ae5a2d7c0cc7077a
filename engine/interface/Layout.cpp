// Sizes and places of children, from the top down and back up.
#include "Layouts.h"
#include "Painter.h"
#include "Tree.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"

#include <algorithm>
#include <cmath>

namespace engine {

REGISTER_COMPONENT(Layout)

namespace {

// Relies on the order of the alignments: 0, 0.5 and 1 of the free room.
constexpr float PartOf(Align align) { return static_cast<float>(align) * 0.5f; }

// The active children that a layout moves. One whose anchors span both directions follows its
// parent's size, as a background does, and is left out.
std::vector<Rect*> FindPlaced(const Object& object) {
    std::vector<Rect*> placed;
    for (std::size_t i = 0; i < object.GetChildCount(); ++i) {
        const Object& child = object.GetChild(i);
        Rect* rect = child.IsActiveSelf() ? child.Get<Rect>() : nullptr;
        // A child without a Rect counts as spanning, so no null gets into the list.
        const Vec2 span = rect ? rect->m_anchorMax - rect->m_anchorMin : Vec2(1);
        if (span.x <= 0 || span.y <= 0) placed.push_back(rect);
    }
    return placed;
}

// Counted from the upper left corner, down.
void PutAt(Rect& rect, Vec2 corner, Vec2 size) {
    rect.m_anchorMin = rect.m_anchorMax = {0, 1};
    rect.m_size = size;
    // The position is that of the pivot, with y up: corner (10, 20), size (100, 40) and a pivot in
    // the middle give (60, -40).
    rect.m_position = {corner.x + size.x * rect.m_pivot.x, -corner.y - size.y * (1 - rect.m_pivot.y)};
}

// Places the children of one object in a row, a column or a grid. Stretch must come before the
// children's own layout and Run after it, as Run reads the sizes that they ended up with.
class Arrangement {
public:
    Arrangement(const Layout& layout, Rect& own, std::vector<Rect*> children)
        : m_layout(layout), m_own(own), m_children(std::move(children)), m_size(own.GetSize()) {}

    // Before the children lay out their own content: gives them the column's width or the row's height.
    void Stretch() {
        // In a grid the cell sets both sides, so there is nothing to stretch.
        if (!m_layout.m_stretches || m_layout.m_axis == Axis::Grid) return;
        const int across = m_layout.m_axis == Axis::Row ? 1 : 0;
        for (Rect* child : m_children) {
            Vec2 size = child->GetSize();
            // A column 300 wide with a padding of 10 gives its children 280.
            size[across] = m_size[across] - 2 * m_layout.m_padding[across];
            child->SetSize(size);
        }
    }

    void Run() {
        if (m_layout.m_axis == Axis::Grid) RunGrid();
        else RunLine(m_layout.m_axis == Axis::Row ? 0 : 1);
    }

private:
    void RunLine(int along) {
        const int across = 1 - along;
        float length = 0, breadth = 0;
        for (const Rect* child : m_children) {
            const Vec2 size = child->GetSize();
            length += size[along] + (length > 0 ? m_layout.m_gap[along] : 0);
            breadth = std::max(breadth, size[across]);
        }
        // Must come before the placing, which reads the new size. When stretching, the size across
        // stays: the children took theirs from it, not the other way round.
        if (m_layout.m_fits) {
            m_size[along] = length + 2 * m_layout.m_padding[along];
            if (!m_layout.m_stretches) m_size[across] = breadth + 2 * m_layout.m_padding[across];
            m_own.SetSize(m_size);
        }
        const float part = PartOf(m_layout.m_align);
        Vec2 corner = m_layout.m_padding;
        // Only a row is aligned along its length; a column starts at the padding. In a row 300
        // wide with padding 10, children of 200 in the middle start at 10 + 80 * 0.5 = 50.
        if (along == 0) corner.x += (m_size.x - 2 * m_layout.m_padding.x - length) * part;
        for (Rect* child : m_children) {
            const Vec2 size = child->GetSize();
            const float room = m_size[across] - 2 * m_layout.m_padding[across] - size[across];
            // Across, a row centres its children, while a column follows the alignment.
            corner[across] = m_layout.m_padding[across] + room * (along == 0 ? 0.5f : part);
            PutAt(*child, corner, size);
            corner[along] += size[along] + m_layout.m_gap[along];
        }
    }

    void RunGrid() {
        const Vec2 step = m_layout.m_cell + m_layout.m_gap;
        const float wide = m_size.x - 2 * m_layout.m_padding.x;
        // The last column needs no gap after it, hence the gap added to the width: cells of 100
        // with gaps of 10 in 320 give 330 / 110 = 3. The small extra keeps rounding from making it
        // 2.
        const int fitting = step.x > 0 ? static_cast<int>((wide + m_layout.m_gap.x) / step.x + 0.001f) : 1;
        const int columns = std::max(1, m_layout.m_columns > 0 ? m_layout.m_columns : fitting);
        // Rounds up: 7 children in 3 columns take 3 rows.
        const int count = static_cast<int>(m_children.size()), rows = (count + columns - 1) / columns;
        // Less the gap behind the last cell. An empty grid still takes the room of one cell.
        const Vec2 block = step * Vec2(std::min(columns, std::max(count, 1)), std::max(rows, 1)) - m_layout.m_gap;
        if (m_layout.m_fits) {
            m_size.y = block.y + 2 * m_layout.m_padding.y;
            // Without a fixed count the columns follow from the width, so the width must stay.
            if (m_layout.m_columns > 0) m_size.x = block.x + 2 * m_layout.m_padding.x;
            m_own.SetSize(m_size);
        }
        const Vec2 corner =
            m_layout.m_padding + Vec2((m_size.x - 2 * m_layout.m_padding.x - block.x) * PartOf(m_layout.m_align), 0);
        // Fills row by row from the left. The children take the cell's size, whatever theirs was.
        for (int i = 0; i < count; ++i)
            PutAt(*m_children[static_cast<std::size_t>(i)], corner + step * Vec2(i % columns, i / columns),
                  m_layout.m_cell);
    }

    const Layout& m_layout;
    Rect& m_own;
    std::vector<Rect*> m_children;
    Vec2 m_size;
};

// The caller makes sure that there is a Rect. A text that wraps keeps its width and gets a new
// height; any other gets both.
void FitText(const Object& object) {
    const Label* label = object.Get<Label>();
    if (!label || !label->m_fits) return;
    Rect* rect = object.Get<Rect>();
    const Vec2 needed = label->Measure();
    rect->SetSize({label->m_wraps ? rect->GetSize().x : needed.x, needed.y});
}

// Widths go down and heights come back up: a wrapping text must know its width before its height
// can be measured, and a parent needs the final sizes of its children before it can place them.
// Inactive objects are skipped with all below them.
void LayOut(Object& object) {
    if (!object.IsActiveSelf()) return;
    const Layout* layout = object.Get<Layout>();
    Rect* own = object.Get<Rect>();
    std::optional<Arrangement> arrangement;
    if (layout && layout->IsEnabled() && own) {
        arrangement.emplace(*layout, *own, FindPlaced(object));
        arrangement->Stretch();
    }
    // Visits all children, also those that the arrangement left out.
    for (std::size_t i = 0; i < object.GetChildCount(); ++i) LayOut(object.GetChild(i));
    // An object with a layout at work takes its size from that, not from its own text.
    if (arrangement) arrangement->Run();
    else if (own) FitText(object);
}

} // namespace

// Reaches the object and what is below it. Its parents are not arranged again, even if its size
// changes.
void ForceLayout(Object& object) { LayOut(object); }

void LayOutInterface() {
    for (CanvasLayer* canvas : FindCanvases()) LayOut(canvas->GetObject());
}

} // namespace engine
