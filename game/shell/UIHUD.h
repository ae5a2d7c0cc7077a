#pragma once
// The menu's top bar. Screens say in their layout file what they want of it.
#include "eHudStates.h"
#include "engine/core/Component.h"

class UIHUD : public engine::Component {
public:
    static inline engine::Ref<UIHUD> Instance;
    static inline engine::Event<eHudStates> OnSetHudState;
    static inline engine::Event<eHudClickStates> OnSetHudClickStatus; // the tutorial locks buttons
};
