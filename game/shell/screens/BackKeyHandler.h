#pragma once
// Handles the back key and every back button: the top popup comes first, then the screen, then the history.
#include "engine/core/Component.h"

class BackKeyHandler : public engine::Component {
public:
    static inline engine::Ref<BackKeyHandler> Instance;
    static inline bool IS_BACK_KEY_AVAILABLE = false; // off while scenes change, and in parts of the tutorial
    // What lies above all screens and has a way out takes the key first, and says so.
    static inline engine::Event<bool&> OnBackAbove;

    void HandleBackKey();
    void OnCreate() override;
};
