#pragma once
// Sends 49 events at once, to test the server: --scene AnalyticsTester
#include "engine/core/Component.h"

namespace OzyX {

class AnalyticsTester : public engine::Component {
public:
    void OnStart() override;
};

} // namespace OzyX
