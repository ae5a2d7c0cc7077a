#pragma once
// All race chests of the menus, as soon as the player's are known. Its layout has the first one, which is copied for
// the others: "Prefabs/RaceChestRow".
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

class RaceCaseUIHandler_Menu : public engine::Component {
public:
    FIELDS()
    void OnEnable() override;
    void OnFrame() override;

private:
    void Init();
    bool mInitialized = false;
};
