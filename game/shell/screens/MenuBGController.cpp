#include "MenuBGController.h"

#include "MainMenuManager.h"
#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "game/audio/SoundController.h"

using namespace engine;

REGISTER_COMPONENT(MenuBGController)

namespace {

eScenes FindScene(eUiBgType type) {
    switch (type) {
    case eUiBgType::BG_3D_1:
    case eUiBgType::BG_3D_2:
    case eUiBgType::BG_2D_WITH_CHARACTER: return eScenes::MainMenu3D;
    case eUiBgType::LootBoxOpening: return eScenes::LootBox_Final;
    case eUiBgType::SuperstarUnlock: return eScenes::CharacterUnlockScene;
    default: return eScenes::None;
    }
}

// The main menu has two flat backgrounds, the race scene one. 0 hides them.
void ShowFlat(int number) {
    if (MainMenuManager::Instance) return MainMenuManager::Instance->ShowFlat(number);
    if (const auto& flat = MenuBGController::s_flatInRace) flat->SetActive(number != 0);
}

} // namespace

void MenuBackground::OnCreate() { MenuBGController::s_backgrounds[GetScene()] = this; }

void MenuBGController::OnCreate() {
    if (!ClaimInstance(Instance)) return;
    OnEnableBG.Add(this, &MenuBGController::SetMenuBG);
    OnDisableBG.Add(this, &MenuBGController::DisableAllBG);
    OnUnloadScene.Add(this, &MenuBGController::UnloadScene);
    GetWorld().m_onSceneLoaded.Add(this, &MenuBGController::SceneLoaded);
}

void MenuBGController::SetMenuBG(eUiBgType type) {
    m_bgType = type;
    const eScenes scene = FindScene(type);
    if (type == eUiBgType::LootBoxOpening)
        SoundController::pInstance()->m_SoundHelper.SetBgMusicLogic(BGMusicType::MenuBgMusic, "Lootbox", 1);
    if (scene != eScenes::None && !GetWorld().IsSceneLoaded(ToName(scene))) { // what is shown stays until then
        if (m_loading.insert(scene).second) GetWorld().LoadScene(ToName(scene), true);
        return; // SceneLoaded goes on
    }
    DisableAllBG();
    if (scene != eScenes::None) {
        if (const auto& background = s_backgrounds[scene]) background->Show(type);
        GetWorld().SetActiveScene(ToName(scene));
    } else if (type != eUiBgType::DisableAll) {
        ShowFlat(type == eUiBgType::BG_2D_2 ? 2 : 1);
        GetWorld().SetActiveScene(ToName(MainMenuManager::Instance ? eScenes::MainMenu : eScenes::CommonIngameScene));
    }
    if (const eScenes old = std::exchange(m_leaving, eScenes::None); old != scene) GetWorld().UnloadScene(ToName(old));
    OnBgSceneLoaded.Raise(type);
}

// Somebody may have asked for another background since the load began.
void MenuBGController::SceneLoaded(const std::string& name) {
    const eScenes scene = FromName<eScenes>(name).value_or(eScenes::None);
    if (m_loading.erase(scene) && scene == FindScene(m_bgType)) SetMenuBG(m_bgType);
}

void MenuBGController::DisableAllBG() {
    for (const auto& [scene, background] : s_backgrounds)
        if (background) background->Hide();
    ShowFlat(0);
}

// The background that is shown stays until there is another one.
void MenuBGController::UnloadScene(eScenes scene, const std::string& calledFrom) {
    LogInfo("Unload Scene : " + ToName(scene) + " :Called From : " + calledFrom);
    if (scene == eScenes::None || !GetWorld().IsSceneLoaded(ToName(scene))) return;
    if (scene == FindScene(m_bgType)) m_leaving = scene;
    else GetWorld().UnloadScene(ToName(scene));
}
