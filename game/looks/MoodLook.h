#pragma once
// Light and sky of a place by name (assets/looks/moods.json): "goldenHour", "night", "hall".
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/graphics/Renderers.h"

engine::Mood FindMood(const std::string& name); // an unknown one gives "goldenHour"

// Sets the mood when it is enabled.
class MoodSetter : public engine::Component {
public:
    std::string m_mood = "goldenHour";
    FIELDS(("mood", m_mood))
    void OnEnable() override;
};
