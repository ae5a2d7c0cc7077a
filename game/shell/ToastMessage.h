#pragma once
// One short line of text that fades by itself. A new one takes the place of the old at once.
#include "eToastTypes.h"
#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <optional>

class ToastMessage : public engine::Component {
public:
    static inline engine::Ref<ToastMessage> Instance;

    // Without an instance (tests, tools) the text goes to the log.
    static void ShowMessage(const std::string& a_displayMessage, eToastTypes a_toastTypes = eToastTypes::DEFAULT);
    // The step is the opacity taken away in each frame of the fade.
    static void ShowMessage(const std::string& a_displayMessage, std::optional<engine::Colour> a_color, float a_duration,
                            float a_step);

    void OnCreate() override;
};
