#pragma once
// A tool's close button, which also switches off its toggle on the bench.
#include "engine/core/Fields.h"
#include "engine/core/Object.h"

class ToolPanel : public engine::Component {
public:
    FIELDS()
    HANDLERS(Close)
    void Close();
};
