#pragma once
// Superstar cards in rows, as many as fit side by side. Belongs on the object of a RowList whose row is a
// RoasterScreenItemGroup.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <memory>
#include <vector>

class MySuperStar;

class SuperstarGrid : public engine::Component {
public:
    float cardWidth = 308; // with the gap
    FIELDS(cardWidth)

    void Show(std::vector<std::shared_ptr<MySuperStar>> stars, bool isSelectable);
    void OnLateFrame() override;

private:
    void Lay();
    void Fill(engine::Object& row, int index) const;

    std::vector<std::shared_ptr<MySuperStar>> m_stars;
    bool m_isSelectable = false;
    int mCardsPerRow = 1;
    float m_width = 0; // for which it was laid out
};
