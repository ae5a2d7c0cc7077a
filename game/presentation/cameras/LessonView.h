#pragma once
// What is seen while a lesson of the tutorial has stopped the race, and of what the answer brings: whom it is about.
#include "engine/core/Component.h"

class VehicleFTUE_Lesson;
namespace engine {
class VirtualCamera;
}

class LessonView : public engine::Component { // above its two cameras: "Lesson" swings there, "Duel" is cut to
public:
    void OnFrame() override;

private:
    void Show(const VehicleFTUE_Lesson& lesson);
    void Hide();
    engine::Ref<engine::VirtualCamera> m_camera; // while it is on
    const VehicleFTUE_Lesson* m_shown = nullptr;
    float m_staysFor = 0; // seconds
};
