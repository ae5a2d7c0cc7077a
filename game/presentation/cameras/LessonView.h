#pragma once
// Films what a lesson of the tutorial is about while it has stopped the race, in some lessons for a moment longer.
#include "engine/core/Component.h"

class VehicleFTUE_Lesson;
namespace engine {
class VirtualCamera;
}

class LessonView : public engine::Component { // parent of its cameras: "Lesson" blends in, "Duel" cuts
public:
    void OnFrame() override;

private:
    void Show(const VehicleFTUE_Lesson& lesson);
    void Hide();
    engine::Ref<engine::VirtualCamera> m_camera; // none when it is off
    const VehicleFTUE_Lesson* m_shown = nullptr;
    float m_staysFor = 0; // seconds
};
