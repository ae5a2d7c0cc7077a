#pragma once
// Slows down time where the data of the player's move, or of one against him, says so.
#include "engine/core/Component.h"

namespace Vask_Combat {

class SlowMotion : public engine::Component { // on the player's rider
public:
    void OnFrame() override;
    void OnDisable() override { SetScale(1); }

private:
    float FindScale() const;
    void SetScale(float scale);
    bool m_isSlow = false;
};

} // namespace Vask_Combat
