#pragma once
// A question or a message with up to four buttons.
#include "UiPopup.h"

#include <vector>

namespace engine {
class Button;
}

class GenericPopup : public UiPopup {
public:
    engine::Maybe<engine::Button> _ButtonClose;
    std::vector<engine::Ref<engine::Button>> _ButtonList;
    std::vector<engine::Ref<engine::Label>> _TextButtonList; // in the order of the buttons
    MORE_FIELDS(UiPopup, _ButtonClose, _ButtonList, _TextButtonList)

    // None if it can't be shown. Unless it must be answered, a press beside it closes it.
    static GenericPopup* Ask(const std::string& title, const std::string& text, const std::vector<std::string>& buttons,
                             std::function<void(int)> onButton, bool mustBeAnswered = false);
    // Empty texts leave their labels as they are.
    void SetButtonText(const std::string& aTextBtn1, const std::string& aTextBtn2 = {},
                       const std::string& aTextBtn3 = {}, const std::string& aTextBtn4 = {});
    void SetButtonTextInList(const std::vector<std::string>& aTextBtnList);
    void ShowButtons(std::size_t count); // the first ones; 0 hides them all
    void HideCloseButton();

    void OnCreate() override;
    void OnEnable() override;

private:
    std::vector<std::string> m_ownTerms; // of the layout's captions
};
