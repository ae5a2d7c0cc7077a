#pragma once
// Shows the progress of a download that the player waits for.
#include "UiPopup.h"

namespace engine {
class Shape;
}

class DownloadAssets : public UiPopup {
public:
    engine::Ref<engine::Label> DownloadPercent_Text, Message_Text;
    engine::Ref<engine::Shape> DownloadProgress;
    MORE_FIELDS(UiPopup, DownloadPercent_Text, Message_Text, DownloadProgress)
    MORE_HANDLERS(UiPopup)

    void Show(float part); // 0..1
};
