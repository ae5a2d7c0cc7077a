#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

// Whether this build is new enough for the downloaded content.
class ForceUpdateCheck : public engine::Component {
public:
    float _Version = 5;
    FIELDS(_Version)

    bool CheckVersion() const;
};
