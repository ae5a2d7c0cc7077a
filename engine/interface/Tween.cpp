/*
 * Changes values over time. Each tween becomes a Run with one callback that reads the first value
 * and one that applies a part of the way, kept in a shared list until it is over. Tween::Advance
 * steps the list and then removes what has ended. Cancelling only marks a run, so callbacks may
 * cancel and begin tweens in the middle of a step.
 */
#include "Tween.h"

#include "Elements.h"
#include "engine/core/Object.h"
#include "engine/core/World.h"

#include <algorithm>
#include <memory>

namespace engine {

namespace {

struct Run {
    Ref<Object> target;
    double seconds = 0, passed = 0;
    TweenOptions options;
    std::function<void()> start;      // reads the value that it begins with
    std::function<void(float)> apply; // 0..1, a little beyond for some curves
    bool hasStarted = false, isOver = false;
};

// Shared pointers, so that a callback may begin other tweens.
std::vector<std::shared_ptr<Run>>& Running() {
    static std::vector<std::shared_ptr<Run>> running;
    return running;
}

// Takes t from 0 to 1. OutBack overshoots before it settles: at 0.5 it gives about 1.09.
float Curve(Ease ease, float t) {
    switch (ease) {
    case Ease::Linear: return t;
    case Ease::OutQuad: return t * (2 - t);
    case Ease::InQuad: return t * t;
    case Ease::InOutQuad: return t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
    case Ease::OutBack: return 1 + 2.70158f * (t - 1) * (t - 1) * (t - 1) + 1.70158f * (t - 1) * (t - 1);
    case Ease::OutBounce: break;
    }
    // Four arcs that meet at 1, with lows of 0.75, 0.9375 and 0.984375 between them. Each later
    // arc first shifts t to its own middle.
    constexpr float N = 7.5625f, D = 2.75f;
    if (t < 1 / D) return N * t * t;
    if (t < 2 / D) return t -= 1.5f / D, N * t * t + 0.75f;
    if (t < 2.5f / D) return t -= 2.25f / D, N * t * t + 0.9375f;
    return t -= 2.625f / D, N * t * t + 0.984375f;
}

void Step(Run& run, double seconds) {
    run.passed += seconds;
    const double time = run.passed - run.options.delay;
    if (time < 0) return;
    // Read only after the delay, so the tween begins from what the value is by then.
    if (!std::exchange(run.hasStarted, true) && run.start) run.start();
    const int repeats = run.options.repeats;
    // Turns done so far, with a fraction. With 0.5 seconds each and 2 repeats, a time of 1.2 gives
    // 2.4: turn 2, at 0.4 of its way. The tween ends at 3.
    const double turns = run.seconds > 0 ? time / run.seconds : repeats + 1;
    const bool isLast = run.seconds <= 0 || (repeats >= 0 && turns >= repeats + 1);
    // A late frame may overshoot the end, so the last turn is set by the repeats. Otherwise a
    // tween back and forth could finish at the wrong side. The maximum covers endless repeats with
    // no duration, which apply once.
    const auto turn = static_cast<std::int64_t>(isLast ? std::max(repeats, 0) : turns);
    const bool isBack = run.options.isBackAndForth && turn % 2 == 1;
    const float part = isLast ? 1.0f : static_cast<float>(turns - static_cast<double>(turn));
    // The end is exact whatever the curve.
    run.apply(isLast ? (isBack ? 0.0f : 1.0f) : Curve(run.options.ease, isBack ? 1 - part : part));
    if (run.isOver || !isLast) return; // `apply` may have cancelled it
    // Set before onDone, so that IsRunning is already false there.
    run.isOver = true;
    // `apply` may also have destroyed the target, and then onDone stays silent.
    if (run.target && run.options.onDone) run.options.onDone();
}

void Advance(Run& run, double seconds) {
    // A step that the guard reports as failed ends the tween, so it does not fail again each
    // frame.
    if (!World::Get().Guard(nullptr, "a tween", [&] { Step(run, seconds); })) run.isOver = true;
}

void Begin(Object& target, double seconds, TweenOptions&& options, std::function<void()> start,
           std::function<void(float)> apply) {
    auto run = std::make_shared<Run>(
        Run{&target, seconds, 0, std::move(options), std::move(start), std::move(apply), false, false});
    // Applied before the call returns, onDone included, without entering the list.
    if (seconds <= 0 && run->options.delay <= 0) Advance(*run, 0);
    else Running().push_back(std::move(run));
}

// From what the value is when the tween begins.
template <class T>
void Begin(Object& target, T& value, T to, double seconds, TweenOptions&& options) {
    // Shared, because one callback writes it and the other reads it.
    const auto from = std::make_shared<T>();
    // The value is held by reference and must stay in place while the tween runs. Both ends are
    // assigned rather than computed, since rounding could miss them.
    Begin(
        target, seconds, std::move(options), [from, &value] { *from = value; },
        [from, to, &value](float way) { value = way == 1   ? to
                                                : way == 0 ? *from
                                                           : *from + (to - *from) * way; });
}

Rect& RectOf(Object& object) {
    if (Rect* rect = object.Get<Rect>()) return *rect;
    throw std::runtime_error(object.m_name + " has no Rect to move");
}

} // namespace

void Tween::Move(Object& target, Vec2 to, double seconds, TweenOptions options) {
    Begin(target, RectOf(target).m_position, to, seconds, std::move(options));
}
void Tween::Scale(Object& target, Vec2 to, double seconds, TweenOptions options) {
    Begin(target, RectOf(target).m_scale, to, seconds, std::move(options));
}
void Tween::RotateZ(Object& target, float to, double seconds, TweenOptions options) {
    Begin(target, RectOf(target).m_angle, to, seconds, std::move(options));
}
void Tween::Alpha(Object& target, float to, double seconds, TweenOptions options) {
    Group* group = target.Get<Group>();
    Begin(target, (group ? *group : target.Add<Group>()).m_alpha, to, seconds, std::move(options));
}

void Tween::Number(Object& target, float from, float to, double seconds, std::function<void(float)> onStep,
                   TweenOptions options) {
    Begin(target, seconds, std::move(options), {}, [from, to, onStep = std::move(onStep)](float way) {
        onStep(way == 1 ? to : way == 0 ? from : from + (to - from) * way);
    });
}

// The value stays where it is, and onDone is not called.
void Tween::Cancel(Object& target) {
    for (const auto& run : Running())
        if (run->target == &target) run->isOver = true;
}

bool Tween::IsRunning(const Object& target) {
    return std::ranges::any_of(Running(), [&](const auto& run) { return run->target == &target && !run->isOver; });
}

void Tween::Advance(float seconds) {
    auto& running = Running();
    // The count is taken once, so tweens begun by callbacks wait for the next call. They may also
    // make the vector move its elements, hence the index and the run's own pointer.
    for (std::size_t i = 0, count = running.size(); i < count; ++i) {
        const std::shared_ptr<Run> run = running[i];
        if (!run->target) run->isOver = true;
        // Qualified, since the plain name would find this member function.
        if (!run->isOver) engine::Advance(*run, seconds);
    }
    std::erase_if(running, [](const auto& run) { return run->isOver; });
}

} // namespace engine
