#pragma once
// Shows one thing by itself, for pictures while it is being built:
//     build/dev/grindlap --scene Preview --popup GenericPopup --picture shot.png --seconds 2
// --screen, --popup and --goto (a scene, through the loading scene) take names of their tables, --toast a text,
// --language one of the four.
#include "engine/core/Component.h"

class Preview : public engine::Component {
public:
    void OnStart() override;
};
