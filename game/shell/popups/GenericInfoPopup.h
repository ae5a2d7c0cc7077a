#pragma once
// A speech bubble with one message. Whoever opens it puts it in its place and shows the pointer it needs.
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
