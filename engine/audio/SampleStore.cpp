/*
 * Keeps samples by name with a count of users, and has missing ones made by worker threads. A name
 * goes from Ask into m_asked, a thread in Work takes it and puts the result into m_made, and
 * Collect brings that into m_entries. The threads never touch m_entries, which has no lock, so all
 * public calls belong on one thread. Nothing new can be found until that thread calls Collect or
 * Wait.
 */
#include "SampleStore.h"

#include "engine/core/Log.h"

#include <algorithm>
#include <chrono>

namespace engine {

void SampleStore::Start() {
    if (!m_source || !m_threads.empty()) return;
    // The game's own thread and the drawing keep a core each. Lower priority would not help: a thread that is suspended
    // while it holds a lock stops the game.
    const unsigned count = std::clamp(std::thread::hardware_concurrency(), 3u, 6u) - 2;
    // One to four threads: 8 cores give 4, and an unknown number, reported as 0, gives 1. The
    // source is called from all of them at once and must allow that.
    for (unsigned i = 0; i < count; ++i) m_threads.emplace_back([this](const std::stop_token& stop) { Work(stop); });
    // Ask does nothing without threads, so what was needed before Start is queued now.
    for (auto& [name, entry] : m_entries)
        if (entry.users > 0) Ask(name, entry);
}

void SampleStore::Stop() {
    // All are told first, so that they finish side by side rather than one after another.
    for (std::jthread& thread : m_threads) thread.request_stop();
    m_threads.clear(); // waits for the sample that each is at
    m_asked.clear();
    m_made.clear();
    // Otherwise Ask would take these for being made already, and a later Start would not queue
    // them again.
    for (auto& [name, entry] : m_entries) entry.isWanted = false;
}

void SampleStore::Add(const std::string& name, SoundSamples samples) {
    Entry& entry = m_entries[name];
    // This user has no matching Leave, which keeps the count above zero.
    ++entry.users;
    entry.samples = std::make_shared<const SoundSamples>(std::move(samples));
}

void SampleStore::Need(const std::string& name) {
    Entry& entry = m_entries[name];
    ++entry.users;
    Ask(name, entry);
}

void SampleStore::MakeAhead(const std::string& name) { Ask(name, m_entries[name]); }

void SampleStore::Ask(const std::string& name, Entry& entry) {
    if (m_threads.empty() || entry.samples) return;
    const std::lock_guard lock(m_mutex);
    // A name already wanted is taken out of the queue only if it has users now, to move it
    // forward.
    if (std::exchange(entry.isWanted, true)) {
        if (entry.users == 0 || std::erase(m_asked, name) == 0) return; // a thread is making it
    }
    // Needed names go before the first that nobody needs: with A and B needed and x and y made
    // ahead, needing y gives A, B, y, x.
    const auto place =
        std::ranges::find_if(m_asked, [this](const std::string& other) { return m_entries[other].users == 0; });
    m_asked.insert(entry.users > 0 ? place : m_asked.end(), name);
    m_isAsked.notify_one();
}

bool SampleStore::IsLoading() const {
    return std::ranges::any_of(m_entries,
                               [](const auto& entry) { return entry.second.isWanted && entry.second.users > 0; });
}

bool SampleStore::IsMaking() const {
    return std::ranges::any_of(m_entries, [](const auto& entry) { return entry.second.isWanted; });
}

void SampleStore::Leave(const std::string& name) {
    const auto found = m_entries.find(name);
    // Only the store's own share is dropped; whoever still holds the pointer keeps the samples
    // alive.
    if (found != m_entries.end() && --found->second.users <= 0) found->second.samples.reset();
}

std::shared_ptr<const SoundSamples> SampleStore::Find(const std::string& name) const {
    const auto found = m_entries.find(name);
    return found == m_entries.end() ? nullptr : found->second.samples;
}

void SampleStore::Collect() {
    std::vector<Made> made;
    {
        const std::lock_guard lock(m_mutex);
        // Swapping keeps the lock short, so threads are not held up by the logging and moving
        // below.
        made.swap(m_made);
    }
    for (auto& [name, samples, error] : made) {
        if (!error.empty()) LogError("The sound " + name + " could not be made: " + error); // its events are silent
        Entry& entry = m_entries[name];
        entry.isWanted = false;
        // Without users the result is dropped. A failed sound is stored as empty samples, so it is
        // not tried again while it is needed.
        if (entry.users > 0) entry.samples = std::make_shared<const SoundSamples>(std::move(samples));
    }
}

void SampleStore::Wait(double mostSeconds) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(mostSeconds);
    // Only Collect clears isWanted, so it has to run before each check. The end time is for the
    // whole wait, not for each sample.
    for (Collect(); IsLoading(); Collect()) {
        std::unique_lock lock(m_mutex);
        if (!m_isMade.wait_until(lock, end, [this] { return !m_made.empty(); })) return;
    }
}

void SampleStore::Work(const std::stop_token& stop) {
    for (;;) {
        std::string name;
        {
            std::unique_lock lock(m_mutex);
            m_isAsked.wait(lock, stop, [this] { return !m_asked.empty(); });
            // The wait also ends on a stop request; names still queued are then left unmade.
            if (stop.stop_requested()) return;
            name = std::move(m_asked.front());
            m_asked.pop_front();
        }
        Made made{std::move(name), {}, {}};
        try {
            made.samples = m_source(made.name);
        } catch (const std::exception& error) {
            made.error = error.what();
        }
        const std::lock_guard lock(m_mutex);
        m_made.push_back(std::move(made));
        m_isMade.notify_one();
    }
}

} // namespace engine
