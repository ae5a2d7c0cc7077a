#pragma once
// For a tool's close button: also switches off the tool's toggle on the bench.
#include "engine/core/Fields.h"
#include "engine/core/Object.h"

class ToolPanel : public engine::Component {
public:
    FIELDS()
    HANDLERS(Close)
    void Close();
};
