#include "ToastMessage.h"

#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"

using namespace engine;

REGISTER_COMPONENT(ToastMessage)

void ToastMessage::OnCreate() { ClaimInstance(Instance); }

void ToastMessage::ShowMessage(const std::string& a_displayMessage, eToastTypes) { LogInfo(a_displayMessage); }

void ToastMessage::ShowMessage(const std::string& a_displayMessage, std::optional<Colour>, float, float) {
    LogInfo(a_displayMessage);
}
