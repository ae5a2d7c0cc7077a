#pragma once
// Shows the background of menu screens: one of the flat ones, or a 3D scene that is loaded beside the menu when it is
// first needed. Screens raise its events; the screen controller waits until the background is there.
#include "eUiBgType.h"
#include "engine/core/Component.h"
#include "game/shell/scenes/eScenes.h"

#include <map>
#include <set>

// The controller of a scene that serves as a background. It starts hidden.
class MenuBackground : public engine::Component {
public:
    virtual eScenes GetScene() const = 0;
    virtual void Show(eUiBgType type) = 0;
    virtual void Hide() = 0;
    void OnCreate() override; // joins the menu's backgrounds
};

class MenuBGController : public engine::Component {
public:
    static inline engine::Ref<MenuBGController> Instance;
    static inline engine::Event<eUiBgType> OnEnableBG;
    static inline engine::Event<> OnDisableBG, OnSetDefaultBG;
    static inline engine::Event<eScenes, const std::string&> OnUnloadScene; // and who asks for it
    static inline engine::Event<eUiBgType> OnBgSceneLoaded;                 // the background asked for is in place

    static inline std::map<eScenes, engine::Ref<MenuBackground>> s_backgrounds; // of the loaded scenes
    static inline engine::Ref<engine::Object> s_flatInRace;                     // hides the race behind menu screens

    void OnCreate() override;

private:
    void SetMenuBG(eUiBgType type);
    void DisableAllBG();
    void UnloadScene(eScenes scene, const std::string& calledFrom);
    void SceneLoaded(const std::string& name);

    eUiBgType m_bgType = eUiBgType::NONE; // the last one asked for
    std::set<eScenes> m_loading;
    eScenes m_leaving = eScenes::None;
};
