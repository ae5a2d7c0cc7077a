#pragma once
// The developers' bench: a bar of toggles, each of which shows or hides one tool. It exists only with --bench, then in
// every scene; a circle drawn on the screen opens it.
#include "engine/core/Fields.h"
#include "engine/core/Template.h"
#include "engine/interface/Elements.h"

class PerformanceToolHandler : public engine::Component {
public:
    // Slots that other classes use.
    static constexpr int QualitySlot = 3, OptionsSlot = 4;

    static inline engine::Ref<PerformanceToolHandler> instance;
    engine::Ref<engine::Object> m_PerformanceToolObj; // the bar
    std::vector<engine::Template> m_ToolPrefab;       // by slot
    std::vector<engine::Ref<engine::Toggle>> m_Toggles;
    int numOfCircleToShow = 1; // drawn in one stroke
    FIELDS(m_PerformanceToolObj, m_ToolPrefab, m_Toggles, numOfCircleToShow)
    HANDLERS(OnVlaueChange, DisablePerformanceTool, DisableOject)

    void EnablePerformanceTool();
    void DisablePerformanceTool(); // open tools stay open
    void OnVlaueChange(int index);
    void DisableOject(int index);
    bool isGestureDone(); // call it once a frame

    std::vector<engine::Ref<engine::Object>> m_InstansiatedObject; // by slot
    std::vector<engine::Vec2> gestureDetector;                     // pixels
    engine::Vec2 gestureSum{0};
    float gestureLength = 0;
    int gestureCount = 0;
    bool isEnabledToolUI = false;

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    engine::Routine Start();
    void Sample();
    void AddPoint(engine::Vec2 canvasPoint);
};
