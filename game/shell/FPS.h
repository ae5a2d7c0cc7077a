#pragma once
// Counts the frames of each second of real time.
#include "engine/core/Component.h"

class FPS : public engine::Component {
public:
    static inline int FPS_VALUE = 0; // frames in the last whole second
    void OnCreate() override;
    void OnFrame() override;

private:
    int m_count = 0;
    double m_secondEnd = 0;
};
