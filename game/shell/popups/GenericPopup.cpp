#include "GenericPopup.h"

#include "PopupManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"

using namespace engine;

REGISTER_COMPONENT(GenericPopup)

void GenericPopup::OnCreate() {
    for (const auto& label : _TextButtonList) m_ownTerms.push_back(label->m_term);
}

void GenericPopup::OnEnable() {
    if (_ButtonClose) _ButtonClose->GetObject().SetActive(true);
    for (const auto& button : _ButtonList) button->SetInteractable(true);
    const bool isUncovered = PopupManager::Instance && PopupManager::Instance->IsPopupInStack(this);
    if (isUncovered) return;
    for (std::size_t i = 0; i < m_ownTerms.size(); ++i) _TextButtonList[i]->SetTerm(m_ownTerms[i]);
    ShowButtons(1);
}

GenericPopup* GenericPopup::Ask(const std::string& title, const std::string& text,
                                const std::vector<std::string>& buttons, std::function<void(int)> onButton,
                                bool mustBeAnswered) {
    auto* popup = dynamic_cast<GenericPopup*>(PopupManager::Instance->ShowPopup(
        ePopupName::GenericPopup, title, text, !mustBeAnswered, 0, std::move(onButton)));
    if (!popup) return nullptr;
    popup->SetButtonTextInList(buttons);
    popup->ShowButtons(buttons.size());
    return popup;
}

void GenericPopup::SetButtonText(const std::string& aTextBtn1, const std::string& aTextBtn2,
                                 const std::string& aTextBtn3, const std::string& aTextBtn4) {
    SetButtonTextInList({aTextBtn1, aTextBtn2, aTextBtn3, aTextBtn4});
}

void GenericPopup::SetButtonTextInList(const std::vector<std::string>& aTextBtnList) {
    for (std::size_t i = 0; i < std::min(aTextBtnList.size(), _TextButtonList.size()); ++i)
        if (!aTextBtnList[i].empty()) _TextButtonList[i]->SetText(aTextBtnList[i]);
}

void GenericPopup::ShowButtons(std::size_t count) {
    for (std::size_t i = 0; i < _ButtonList.size(); ++i) _ButtonList[i]->GetObject().SetActive(i < count);
}

void GenericPopup::HideCloseButton() {
    if (_ButtonClose) _ButtonClose->GetObject().SetActive(false);
}
