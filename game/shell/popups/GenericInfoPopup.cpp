#include "GenericInfoPopup.h"

#include "PopupManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"

REGISTER_COMPONENT(GenericInfoPopup)

void GenericInfoPopup::SetInfo(const std::string& message) {
    leftPointer->SetActive(false);
    rightPointer->SetActive(false);
    infoMessageTxt->SetText(message);
}

void GenericInfoPopup::OnClickClose() { PopupManager::Instance->Hide(); }
