#include "UpdateGamePopUp.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"

REGISTER_COMPONENT(UpdateGamePopUp)

namespace {

void Label(engine::Button& button, const std::string& text) {
    button.GetObject().SetActive(!text.empty());
    if (!text.empty()) button.GetObject().GetInChildren<engine::Label>()->SetText(text);
}

} // namespace

void UpdateGamePopUp::Initialise(const std::string& header, const std::string& message, const std::string& button1_text,
                                 const std::string& button2_text) {
    Header_Text->SetText(header);
    Message_Text->SetText(message);
    Label(*Button1, button1_text);
    Label(*Button2, button2_text);
}
