#include "SuperstarGrid.h"

#include "RoasterScreenItemGroup.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Layouts.h"
#include "game/progression/MySuperStar.h"
#include "game/shell/GameManager.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(SuperstarGrid)

void SuperstarGrid::Show(std::vector<std::shared_ptr<MySuperStar>> stars, bool isSelectable) {
    m_stars = std::move(stars);
    m_isSelectable = isSelectable;
    Lay();
}

// For a window that changes its size.
void SuperstarGrid::OnLateFrame() {
    if (!m_stars.empty() && GetObject().Get<RowList>()->m_content->GetSize().x != m_width) Lay();
}

void SuperstarGrid::Lay() {
    RowList& list = *GetObject().Get<RowList>();
    m_width = list.m_content->GetSize().x;
    mCardsPerRow = std::max(1, static_cast<int>(m_width / cardWidth));
    list.m_fill = [this](Object& row, int index) { Fill(row, index); };
    list.SetRowCount((static_cast<int>(m_stars.size()) + mCardsPerRow - 1) / mCardsPerRow);
    if (!m_isSelectable) return; // else the chosen one is brought into sight
    const auto marked =
        std::ranges::find(m_stars, GameManager::instance->currentSelectedCharId, &MySuperStar::m_characterId);
    if (marked != m_stars.end()) list.ShowRow(static_cast<int>(marked - m_stars.begin()) / mCardsPerRow);
}

// Cards start at the left; full rows are centred.
void SuperstarGrid::Fill(Object& row, int index) const {
    if (auto* layout = row.Get<Layout>())
        layout->m_padding.x =
            std::max(0.0f, (m_width - static_cast<float>(mCardsPerRow) * cardWidth + layout->m_gap.x) / 2);
    auto* cards = row.Get<RoasterScreenItemGroup>();
    cards->maxChildCount = mCardsPerRow;
    cards->Fill(m_stars, static_cast<std::size_t>(index * mCardsPerRow), m_isSelectable);
}
