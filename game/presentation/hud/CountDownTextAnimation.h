#pragma once
// A word of the countdown: flies in from the left, stands, flies out to the right. It starts when it is shown.
#include "engine/core/Component.h"

class CountDownTextAnimation : public engine::Component {
public:
    void OnEnable() override;
    void OnFrame() override;

private:
    void Apply();
    float t = 0;
};

// Shows its children one after another, each standing in the middle when its beep is heard: at 1, 2, 3 and 4 s.
class CountDownGraphic : public engine::Component {
public:
    void OnEnable() override;
    void OnDisable() override;

private:
    void ShowNext();
    std::size_t m_next = 0;
};
