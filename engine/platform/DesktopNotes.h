#pragma once
// Notes in the desktop's own style, over the session's bus. The desktop may be slow or show none: the game never waits.
#include <memory>
#include <string>

namespace engine {

bool HasDesktopBus(); // whoever asks for one that is missing would start it, or wait for it

class DesktopNotes {
public:
    DesktopNotes();
    void Show(const std::string& title, const std::string& text);
    void HideAll();

private:
    struct Shown;
    std::shared_ptr<Shown> m_shown;
};

} // namespace engine
