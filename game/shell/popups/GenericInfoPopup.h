#pragma once
// A speech bubble with one message. The caller moves it into place and shows the left or the right pointer.
#include "UiPopup.h"

class GenericInfoPopup : public UiPopup {
public:
    engine::Ref<engine::Object> leftPointer, rightPointer, PopUp;
    engine::Ref<engine::Label> infoMessageTxt;
    MORE_FIELDS(UiPopup, leftPointer, rightPointer, PopUp, infoMessageTxt)
    MORE_HANDLERS(UiPopup, OnClickClose)

    void SetInfo(const std::string& message); // hides both pointers
    void OnClickClose();
};
