#pragma once
// The scene that reveals a new superstar: first the bike in the dark, then the rider before a large name in lights. Its
// timeline is assets/shows/unlock.json.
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
    void Skip(); // to the reveal of the rider
    void Reveal();

    void OnCreate() override;
    void OnFrame() override;

private:
    engine::Object& Below(const char* path) const;

    engine::Ref<MenuModel> m_model; // borrowed from the menus' display
    bool m_isRevealed = false;
    float m_flash = 0; // the lamp's flash, fading from 1
};

void DefineUnlockScene();
