#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"

// The game's way to the backend: one method for each server action.
class OzyXManager : public engine::Component {
public:
    static inline engine::Event<> OnStaticDataDownloaded; // once, when everything that start-up waits for is in
};
