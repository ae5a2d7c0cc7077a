#pragma once
// Desktop notifications that call the player back to the game. They come from the running game: once it is closed,
// there are none.
#include "engine/core/DateTime.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {

struct Reminder {
    int id = 0;
    DateTime time; // UTC
    std::string title, text;
};

class Reminders {
public:
    static Reminders& Get();

    void Schedule(Reminder reminder); // in place of an earlier one of the same id
    void CancelAll();                 // also those that the desktop shows
    const std::vector<Reminder>& GetWaiting() const { return m_waiting; }
    void Update(); // once a frame: shows what is due

    void SetAllowed(bool isOn); // the player's choice, which is kept
    bool AreAllowed() const;

    void UseDesktop();
    std::function<void(const Reminder&)> m_show; // none where there is no desktop
    std::function<void()> m_hideAll;

private:
    std::vector<Reminder> m_waiting;
};

} // namespace engine
