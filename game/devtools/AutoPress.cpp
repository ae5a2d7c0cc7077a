#include "AutoPress.h"

#include "engine/core/TemplateFile.h"
#include "engine/input/Input.h"
#include "engine/platform/Application.h"
#include "engine/text/Text.h"

using namespace engine;

REGISTER_COMPONENT(AutoPress)

void AutoPress::OnStart() {
    if (const Application* application = Application::Current(); application && application->GetOptions().Has("press"))
        StartRoutine(Run(SplitText(application->GetOptions().Find("press"), ',')));
}

Routine AutoPress::Run(std::vector<std::string> names) {
    for (const std::string& entry : names) {
        const std::string name = Trim(entry);
        const float pause = ParseFloat(name);
        co_await Seconds(pause > 0 ? pause : 2);
        if (name == "Escape") Input::Get().m_onBack.Raise();
        else if (pause <= 0) Input::Get().Press(name);
    }
}
