#pragma once
// The show of a new superstar: the bike in the dark, one light after the other, and then the rider before a name as
// large as the hall. assets/shows/unlock.json is its timeline.
#include "engine/core/Fields.h"
#include "game/shell/screens/MenuBGController.h"

class MenuModel;

class CharacterUnlockSceneManager : public MenuBackground {
public:
    static inline engine::Ref<CharacterUnlockSceneManager> Instance;
    HANDLERS(Reveal)

    eScenes GetScene() const override { return eScenes::CharacterUnlockScene; }
    void Show(eUiBgType type) override;
    void Hide() override;
    void Skip(); // to the rider
    void Reveal();

    void OnCreate() override;
    void OnFrame() override;

private:
    engine::Object& Below(const char* path) const;

    engine::Ref<MenuModel> m_model; // borrowed from the menus' display
    bool m_isRevealed = false;
    float m_flash = 0; // of the lamp, fading
};

void DefineUnlockScene();
