#pragma once
// Shakes the race's picture by moving the aim of the live camera up and down.
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

namespace engine {
class VirtualCamera;
}

class VirtualCameraShake : public engine::Component { // on the camera brain's object
public:
    static VirtualCameraShake* SharedInstance() { return mInstance; }
    void ShakeCamera(float aHardness); // metres; restarts a running shake

    engine::Curve shakeCurve{{{0, 0}, {0.15f, 1}, {0.35f, -0.8f}, {0.55f, 0.5f}, {0.75f, -0.25f}, {1, 0}}};
    float shakeForTime = 0.35f;

    void OnStart() override;
    void OnFrame() override;

private:
    void CameraActivated(engine::VirtualCamera* camera);
    static inline engine::Ref<VirtualCameraShake> mInstance;
    engine::Ref<engine::VirtualCamera> mPresentVirtualCam;
    engine::Vec3 defaultOffset{0};
    float shakeHardness = 0, mShakeCurrTime = 0;
    bool mShakeCam = false;
};
