#pragma once
// Desktop notifications, sent over the session's D-Bus. The desktop may be slow or show none: the game never waits.
#include <memory>
#include <string>

namespace engine {

bool HasDesktopBus(); // ask first: using a missing one would start it, or wait for it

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
