#pragma once
// Values that move over time. Tweens of one target run side by side: cancel before starting anew. The last step gives
// the exact end; duration 0 applies at once. They use game time, run on while their target is hidden, and end silently
// with it.
#include "Rect.h"

#include <functional>

namespace engine {

enum class Ease { Linear, OutQuad, InQuad, InOutQuad, OutBack, OutBounce };

struct TweenOptions {
    Ease ease = Ease::Linear;
    int repeats = 0; // -1 = for ever
    bool isBackAndForth = false;
    double delay = 0;
    std::function<void()> onDone = nullptr;
};

class Tween {
public:
    static void Move(Object& target, Vec2 to, double seconds, TweenOptions options = {}); // Rect's position
    static void Scale(Object& target, Vec2 to, double seconds, TweenOptions options = {});
    static void RotateZ(Object& target, float to, double seconds, TweenOptions options = {});
    static void Alpha(Object& target, float to, double seconds,
                      TweenOptions options = {}); // its Group's, made if missing
    static void Number(Object& target, float from, float to, double seconds, std::function<void(float)> onStep,
                       TweenOptions options = {});
    static void Cancel(Object& target);
    static bool IsRunning(const Object& target);
    static void Advance(float seconds); // called by the engine
};

} // namespace engine
