#pragma once
// Animates a figure in the menus: idle, with an action now and then. Belongs on the Animator's object.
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
