#pragma once
// An obstacle that bursts into pieces.
#include "Obstacle.h"

class LoosePart;

class ObstacleBreakableStatic : public Obstacle {
public:
    engine::Ref<engine::Object> m_visualSingleObject, m_fragments; // one of them is seen
    float m_disablDelay = 2;                                       // seconds until the pieces lie still

    void OnBikeHit(Vehicle& bike) override;
    void ResetObstacle() override;

private:
    void ShowBroken(bool isBroken);
    template <class Action>
    void ForPieces(Action action) const;
};
