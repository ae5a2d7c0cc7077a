// Stands in for services that are not built yet; each gives way as soon as the real one is there.
#include "engine/audio/Audio.h"
#include "engine/input/Input.h"
#include "engine/interface/Painter.h"
#include "engine/interface/Tween.h"

#define AWAITED __attribute__((weak))

namespace engine {

AWAITED Audio& Audio::Get() {
    static Audio audio;
    return audio;
}
AWAITED void Audio::Open(bool) {}
AWAITED void Audio::Close() {}
AWAITED void Audio::Update(float) {}
AWAITED void Audio::SetListener(const Pose&, Vec3) {}

AWAITED Input& Input::Get() {
    static Input input;
    return input;
}
AWAITED void Input::TouchBegan(int, Vec2) {}
AWAITED void Input::TouchMoved(int, Vec2) {}
AWAITED void Input::TouchEnded(int, Vec2) {}
AWAITED void Input::Wheel(float) {}
AWAITED void Input::KeyChanged(const std::string&, bool) {}
AWAITED void Input::TextTyped(const std::string&) {}
AWAITED void Input::ReleaseAll() {}
AWAITED void Input::EndFrame() {}

AWAITED void Painter::LoadFonts() {}
AWAITED void Painter::Draw(int, int) {}
AWAITED void LayOutInterface() {}
AWAITED void Tween::Advance(float) {}
AWAITED float Canvas::Width() { return 1920; }
AWAITED float Canvas::Height() { return 1080; }
AWAITED float Canvas::PixelsPerUnit() { return 1; }
AWAITED void Canvas::Resize(int, int) {}

} // namespace engine
