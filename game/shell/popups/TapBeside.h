#pragma once
// Around a panel: a tap there presses the panel's close button, if that is possible.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/interface/Elements.h"

class TapBeside : public engine::Component {
public:
    engine::Ref<engine::Button> m_cross;
    FIELDS(m_cross)
    HANDLERS(Close)

    void OnEnable() override;
    void Close();

private:
    double m_openedAt = 0;
};
