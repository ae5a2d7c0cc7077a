#pragma once
// Shows a race mode's colour and symbol, the same on all cards, plates and popups.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

enum class RACE_MODE : int;

class RaceModeSign : public engine::Component {
public:
    engine::Ref<engine::Object> m_symbol;
    FIELDS(m_symbol)
    void Show(RACE_MODE mode);
};
