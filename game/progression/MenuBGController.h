#pragma once
// What menu screens stand before: one of the flat backgrounds or a 3D scene loaded beside the menu. Screens raise
// its events; the screen controller waits until the background is ready.
#include "engine/core/Component.h"
#include "game/shell/eScenes.h"
#include "game/shell/eUiBgType.h"

class MenuBGController : public engine::Component {
public:
    static inline engine::Ref<MenuBGController> Instance;
    static inline engine::Event<eUiBgType> OnEnableBG;
    static inline engine::Event<> OnDisableBG, OnSetDefaultBG;
    static inline engine::Event<eScenes, const std::string&> OnUnloadScene; // and who asks for it
    static inline engine::Event<eUiBgType> OnBgSceneLoaded;                 // the background asked for is in place
};
