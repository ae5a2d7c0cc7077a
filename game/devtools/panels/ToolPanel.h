#pragma once
// A tool's own cross: its toggle on the bench goes off with it.
#include "engine/core/Fields.h"
#include "engine/core/Object.h"

class ToolPanel : public engine::Component {
public:
    FIELDS()
    HANDLERS(Close)
    void Close();
};
