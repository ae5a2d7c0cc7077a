#pragma once
// Tells that coins or gems are missing, and opens the store tab that sells them: the popup's custom data.
#include "game/shell/eStoreTabs.h"
#include "game/shell/popups/UiPopup.h"

namespace engine {
class Icon;
}

class InsufficientPopup : public UiPopup {
public:
    static inline engine::Event<eStoreTabs> OnTabWanted; // for the store that is open already
    engine::Ref<engine::Icon> titleImage;
    std::vector<engine::Ref<engine::Label>> _TextButtonList;
    MORE_FIELDS(UiPopup, titleImage, _TextButtonList)
    MORE_HANDLERS(UiPopup, OpenStore, ClosePopup)

    void SetButtonText(const std::string& icon, const std::string& aTextBtn1, const std::string& aTextBtn2);
    void OpenStore(int a_index);
    void ClosePopup();
};
