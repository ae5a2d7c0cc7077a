#pragma once
// The main menu scene's own objects, which the menu's backgrounds switch on and off.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

class MainMenuManager : public engine::Component {
public:
    static inline engine::Ref<MainMenuManager> Instance;

    engine::Maybe<engine::Object> m_cameraObject, m_2dBg_1, m_2dBg_2;
    FIELDS(m_cameraObject, m_2dBg_1, m_2dBg_2)

    void ShowFlat(int number); // 1 or 2; 0 leaves the window to a 3D scene

    void OnCreate() override;
    void OnStart() override;
};
