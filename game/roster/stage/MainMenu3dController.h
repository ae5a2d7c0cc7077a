#pragma once
// The menus' 3D scene: the hall, its round stage with the chosen superstar, and the camera before it.
#include "engine/core/Maths.h"
#include "engine/core/Template.h"
#include "game/shell/screens/MenuBGController.h"

// A screen's view of the stage, as an offset from the camera's usual place.
struct UICamera_Anim_Variables {
    engine::Vec3 positionOffset{0}, rotationOffset{0}; // metres, degrees
    bool moveInstantly = true;
};

class StageGleam;

class MainMenu3dController : public MenuBackground {
public:
    static inline engine::Ref<MainMenu3dController> Instance;

    engine::Ref<engine::Object> m_cameraParentObject; // screens turn it to look around the stage
    engine::Ref<engine::Object> m_cameraObject, m_room, m_menuStage, m_characterManagerParent;
    engine::Ref<StageGleam> m_gleam;
    std::vector<engine::Ref<engine::Object>> m_lowEndDisableList; // decoration, off on slow devices
    float cameraMoveSpeed = 0.2f;                                 // seconds of a smooth move

    eScenes GetScene() const override { return eScenes::MainMenu3D; }
    void Show(eUiBgType type) override;
    void Hide() override;

    void AnimateCamera(const UICamera_Anim_Variables& aOffset);
    void MoveCameraToDefaultPosition(bool aInstant);
    void Gleam();                      // celebrates an upgrade
    void MakeRoomFor(float riderSize); // the camera steps back for the tall ones

    void OnCreate() override;
    void OnFrame() override;

private:
    void FollowQuality();
    void SetCharactermanager();
    void MoveTo(const engine::Pose& pose, bool isInstant);
    engine::Pose FindView() const; // where the screen wants the camera

    engine::Pose m_home, m_from, m_target; // of the camera
    UICamera_Anim_Variables m_offset;      // of the present screen
    float m_move = 1;                      // 0..1, from m_from to m_target
};

void DefineMainMenu3D(); // the scene
