#include "VirtualCameraShake.h"

#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/graphics/Camera.h"

using namespace engine;

REGISTER_COMPONENT(VirtualCameraShake)

void VirtualCameraShake::OnStart() {
    mInstance = this;
    CameraBrain& brain = *GetObject().Get<CameraBrain>();
    brain.m_onLive.Add(this, &VirtualCameraShake::CameraActivated);
    CameraActivated(brain.GetLive());
}

// Restores the old camera's aim first: a shake under way would stay in it for good.
void VirtualCameraShake::CameraActivated(VirtualCamera* camera) {
    if (mPresentVirtualCam) mPresentVirtualCam->m_aimOffset.y = defaultOffset.y;
    mPresentVirtualCam = camera;
    if (camera) defaultOffset = camera->m_aimOffset;
}

void VirtualCameraShake::ShakeCamera(float aHardness) {
    if (!mPresentVirtualCam) return LogError("No Virtual Camera assigned");
    shakeHardness = aHardness;
    mShakeCurrTime = 0;
    mShakeCam = true;
}

void VirtualCameraShake::OnFrame() {
    if (!mShakeCam || !mPresentVirtualCam) return;
    mShakeCam = mShakeCurrTime < shakeForTime;
    mShakeCurrTime += GetWorld().m_frameSeconds;
    const float lift = mShakeCam ? shakeCurve.At(mShakeCurrTime / shakeForTime) * shakeHardness : 0;
    mPresentVirtualCam->m_aimOffset.y = defaultOffset.y + lift;
}
