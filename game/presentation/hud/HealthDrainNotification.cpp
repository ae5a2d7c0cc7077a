#include "HealthDrainNotification.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Rect.h"
#include "engine/interface/Tween.h"

using namespace engine;

REGISTER_COMPONENT(HealthDrainNotification)

namespace {
constexpr double ShownSeconds = 2.5;
}

void HealthDrainNotification::OnEnable() {
    Tween::Scale(GetObject(), Vec2(1), animSpeed, {.ease = Ease::OutBounce});
    Invoke(&HealthDrainNotification::Shrink, ShownSeconds);
}

void HealthDrainNotification::Shrink() { Tween::Scale(GetObject(), Vec2(0), animSpeed, {.ease = Ease::OutBounce}); }

void HealthDrainNotification::OnDisable() {
    CancelInvoke();
    Tween::Cancel(GetObject());
    GetObject().Get<Rect>()->m_scale = Vec2(0);
}
