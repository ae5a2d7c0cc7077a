#include "StartNotice.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/interface/Elements.h"
#include "engine/platform/Application.h"

using namespace engine;

REGISTER_COMPONENT(StartNotice)

namespace {
StartNotice::Message s_message;
}

void StartNotice::Prepare(Message message) { s_message = std::move(message); }

void StartNotice::OnStart() {
    m_text->SetTerm(s_message.term);
    m_detail->SetText(s_message.detail);
    Input::Get().BindKey("Return", "GoOn"); // until the menus bind it again
}

void StartNotice::GoOn() {
    if (!s_message.isFinal) GetWorld().LoadScene("GameInitScene");
    else if (auto* application = Application::Current()) application->Quit(1);
}
