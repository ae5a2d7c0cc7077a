#pragma once
// Keeps a figure in the menus alive: it stands idle and now and then does something. Stands beside its Animator.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

class AnimationShuffleUI : public engine::Component {
public:
    std::string idleStrTrigger, actionStrTrigger;
    float minIdleTime = 5, maxIdleTime = 8; // seconds
    FIELDS(idleStrTrigger, actionStrTrigger, minIdleTime, maxIdleTime)

    void ChangeAnimToAction();

    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Routine Shuffle();
};
