#pragma once
// The picture behind the loading bar: a superstar rides through the desert evening for as long as it takes.
#include "engine/core/Component.h"
#include "engine/core/Object.h"
#include "engine/graphics/Renderers.h"

#include <optional>

class LoadingRide : public engine::Component {
public:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    void KeepMood();

    std::string m_superstar;
    engine::Ref<engine::Object> m_mount, m_rider, m_frontWheel, m_rearWheel;
    std::vector<std::pair<engine::Ref<engine::Object>, float>> m_belts; // scenery, and after how many metres it repeats
    std::optional<engine::Mood> m_next;                                 // of the scene that is being loaded
};
