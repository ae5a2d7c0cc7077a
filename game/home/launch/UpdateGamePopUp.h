#pragma once
#include "game/shell/popups/UiPopup.h"

namespace engine {
class Button;
class Shape;
} // namespace engine

// Offers an update and has a bar for its progress.
class UpdateGamePopUp : public UiPopup {
public:
    engine::Ref<engine::Label> Header_Text, Message_Text;
    engine::Ref<engine::Button> Button1, Button2; // each holds its label
    engine::Ref<engine::Object> PopUpButtons, DownLoadProgress;
    engine::Ref<engine::Shape> DownloadProgress;
    MORE_FIELDS(UiPopup, Header_Text, Message_Text, Button1, Button2, PopUpButtons, DownLoadProgress, DownloadProgress)

    // A button without a text is hidden.
    void Initialise(const std::string& header, const std::string& message, const std::string& button1_text,
                    const std::string& button2_text);
};
