/*
 * Holds reminders in memory until their time comes, then passes them to m_show, which UseDesktop
 * sets along with m_hideAll.
 */
#include "Reminders.h"

#include "DesktopNotes.h"
#include "engine/storage/Preferences.h"

#include <algorithm>

namespace engine {

namespace {
constexpr const char* Allowed = "REMINDERS_ALLOWED";
} // namespace

Reminders& Reminders::Get() {
    static Reminders reminders;
    return reminders;
}

void Reminders::Schedule(Reminder reminder) {
    std::erase_if(m_waiting, [&](const Reminder& other) { return other.id == reminder.id; });
    m_waiting.push_back(std::move(reminder));
}

void Reminders::CancelAll() {
    m_waiting.clear();
    if (m_hideAll) m_hideAll();
}

void Reminders::Update() {
    if (m_waiting.empty()) return;
    const DateTime now = DateTime::UtcNow();
    // Those still to come move to the front and the due ones behind them, both in their old order.
    // The due ones are erased even if not shown, so allowing reminders later brings up no old
    // ones.
    const auto due = std::stable_partition(m_waiting.begin(), m_waiting.end(),
                                           [now](const Reminder& each) { return each.time > now; });
    if (m_show && AreAllowed()) std::for_each(due, m_waiting.end(), m_show);
    m_waiting.erase(due, m_waiting.end());
}

void Reminders::SetAllowed(bool isOn) { Preferences::Get().SetInt(Allowed, isOn); }
bool Reminders::AreAllowed() const { return Preferences::Get().GetInt(Allowed, 1) == 1; }

void Reminders::UseDesktop() {
    if (!HasDesktopBus()) return;
    // Both callbacks share one DesktopNotes, so that HideAll reaches the notes that Show put up.
    const auto notes = std::make_shared<DesktopNotes>();
    m_show = [notes](const Reminder& reminder) { notes->Show(reminder.title, reminder.text); };
    m_hideAll = [notes] { notes->HideAll(); };
}

} // namespace engine
