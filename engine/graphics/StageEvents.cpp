// The window's events: pointer, fingers, keys, its own size and focus.
#include "Stage.h"

#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Rect.h"

#include <SDL.h>

namespace engine {

namespace {

constexpr int Mouse = -1;

// From the window's pixels, y down.
Vec2 ToCanvas(float x, float y) {
    const float unit = Canvas::PixelsPerUnit();
    return {x / unit, Canvas::Height() - y / unit};
}

Vec2 PlaceOf(const SDL_TouchFingerEvent& touch) {
    return {touch.x * Canvas::Width(), (1 - touch.y) * Canvas::Height()};
}

void HearWindow(const SDL_WindowEvent& event) {
    static bool isPaused = false;
    World& world = World::Get();
    switch (event.event) {
    case SDL_WINDOWEVENT_MINIMIZED: world.Pause(isPaused = true); break;
    case SDL_WINDOWEVENT_RESTORED: // comes also when a window is no longer maximised
        if (std::exchange(isPaused, false)) world.Pause(false);
        break;
    case SDL_WINDOWEVENT_FOCUS_GAINED: world.Focus(true); break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
        Input::Get().ReleaseAll();
        world.Focus(false);
        break;
    case SDL_WINDOWEVENT_SIZE_CHANGED: Stage::Current()->Resize(event.data1, event.data2); break;
    default: break;
    }
}

void HearMouse(const SDL_Event& event) {
    Input& input = Input::Get();
    if (event.type == SDL_MOUSEMOTION)
        return input.TouchMoved(Mouse,
                                ToCanvas(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y)));
    if (event.button.button != SDL_BUTTON_LEFT) return;
    const Vec2 place = ToCanvas(static_cast<float>(event.button.x), static_cast<float>(event.button.y));
    if (event.type == SDL_MOUSEBUTTONDOWN) input.TouchBegan(Mouse, place);
    else input.TouchEnded(Mouse, place);
}

// Keyboards of other alphabets have the Latin letters on the same keys, and French ones write figures with Shift.
std::string NameOf(const SDL_Keysym& key) {
    if (key.sym == SDLK_KP_ENTER) return "Return";
    const bool isOtherAlphabet = key.sym > 0xFF && !(key.sym & SDLK_SCANCODE_MASK);
    const bool isFigure = key.scancode >= SDL_SCANCODE_1 && key.scancode <= SDL_SCANCODE_0;
    return isOtherAlphabet || isFigure ? SDL_GetScancodeName(key.scancode) : SDL_GetKeyName(key.sym);
}

void HearKey(const SDL_KeyboardEvent& key) {
    Input& input = Input::Get();
    const std::string name = NameOf(key.keysym);
    if (key.type == SDL_KEYDOWN && name == "V" && (key.keysym.mod & KMOD_CTRL)) {
        char* text = SDL_GetClipboardText();
        input.TextTyped(text);
        SDL_free(text);
    } else if (!key.repeat || key.keysym.sym == SDLK_BACKSPACE) {
        input.KeyChanged(name, key.type == SDL_KEYDOWN);
    }
}

// Input methods, such as those for Vietnamese and Japanese, keep letters to themselves while a text is written.
void TellWhetherATextIsWritten() {
    const bool isWritten = TextInput::GetFocused();
    if (isWritten == static_cast<bool>(SDL_IsTextInputActive())) return;
    if (isWritten) SDL_StartTextInput();
    else SDL_StopTextInput();
}

} // namespace

bool Stage::ReadEvents() {
    TellWhetherATextIsWritten();
    Input& input = Input::Get();
    bool isOpen = true;
    for (SDL_Event event; SDL_PollEvent(&event);) {
        switch (event.type) {
        case SDL_QUIT: isOpen = false; break;
        case SDL_WINDOWEVENT: HearWindow(event.window); break;
        case SDL_MOUSEMOTION:
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: HearMouse(event); break;
        case SDL_MOUSEWHEEL: input.Wheel(event.wheel.preciseY); break;
        case SDL_FINGERDOWN: input.TouchBegan(static_cast<int>(event.tfinger.fingerId), PlaceOf(event.tfinger)); break;
        case SDL_FINGERMOTION:
            input.TouchMoved(static_cast<int>(event.tfinger.fingerId), PlaceOf(event.tfinger));
            break;
        case SDL_FINGERUP: input.TouchEnded(static_cast<int>(event.tfinger.fingerId), PlaceOf(event.tfinger)); break;
        case SDL_KEYDOWN:
        case SDL_KEYUP: HearKey(event.key); break;
        case SDL_TEXTINPUT: input.TextTyped(event.text.text); break;
        default: break;
        }
    }
    return isOpen;
}

} // namespace engine
