#pragma once
// Keeps its object, with all managers below it, across scene changes.
#include "engine/core/Component.h"

class PersistantData : public engine::Component {
public:
    void OnCreate() override;
};
