#pragma once
// The base of the larger information popups. Their texts are in the layout; they open scrolled to the top.
#include "UiPopup.h"

namespace engine {
class ScrollView;
}

class GenericInfoPopUp : public UiPopup {
public:
    engine::Maybe<engine::ScrollView> scroller;
    MORE_FIELDS(UiPopup, scroller)

    void OnEnable() override; // derived ones call it first
};
