#pragma once
// A superstar's stars, as many as it has; a fixed row also shows the empty ones.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

class StarRow : public engine::Component {
public:
    bool m_isFixed = false;
    FIELDS(("fixed", m_isFixed))
    void Show(int count); // the children are the stars
};
