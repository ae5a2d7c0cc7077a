#include "ToolPanel.h"

#include "PerformanceToolHandler.h"
#include "engine/core/TemplateFile.h"

REGISTER_COMPONENT(ToolPanel)

void ToolPanel::Close() {
    GetObject().SetActive(false); // in a scene of its own, a tool has no toggle
    PerformanceToolHandler* bench = PerformanceToolHandler::instance;
    for (std::size_t i = 0; bench && i < bench->m_InstansiatedObject.size(); ++i)
        if (bench->m_InstansiatedObject[i] == &GetObject()) bench->DisableOject(static_cast<int>(i));
}
