#include "AnimationShuffleUI.h"

#include "engine/animation/Animator.h"
#include "engine/core/Maths.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"

using namespace engine;

REGISTER_COMPONENT(AnimationShuffleUI)

namespace {
constexpr double ActionSeconds = 2;
} // namespace

void AnimationShuffleUI::OnEnable() {
    GetObject().Get<Animator>()->SetTrigger(idleStrTrigger);
    StartRoutine(Shuffle());
}

void AnimationShuffleUI::OnDisable() { StopAllRoutines(); }

Routine AnimationShuffleUI::Shuffle() {
    while (true) {
        co_await Seconds(Random::Range(minIdleTime, maxIdleTime));
        ChangeAnimToAction();
        co_await Seconds(ActionSeconds);
    }
}

void AnimationShuffleUI::ChangeAnimToAction() { GetObject().Get<Animator>()->SetTrigger(actionStrTrigger); }
