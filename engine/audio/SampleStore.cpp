#include "SampleStore.h"

#include "engine/core/Log.h"

#include <algorithm>

namespace engine {

void SampleStore::Start() {
    if (!m_source || !m_threads.empty()) return;
    // The game's own thread and the drawing keep a core each.
    const unsigned count = std::clamp(std::thread::hardware_concurrency(), 3u, 6u) - 2;
    for (unsigned i = 0; i < count; ++i) m_threads.emplace_back([this](const std::stop_token& stop) { Work(stop); });
    for (auto& [name, entry] : m_entries)
        if (entry.users > 0) Ask(name, entry);
}

void SampleStore::Stop() {
    m_threads.clear(); // asks them to stop and waits for the sample each is at
    m_asked.clear();
    m_made.clear();
    m_making = 0;
    for (auto& [name, entry] : m_entries) entry.isWanted = false;
}

void SampleStore::Add(const std::string& name, SoundSamples samples) {
    Entry& entry = m_entries[name];
    ++entry.users;
    entry.samples = std::make_shared<const SoundSamples>(std::move(samples));
}

void SampleStore::Need(const std::string& name) {
    Entry& entry = m_entries[name];
    ++entry.users;
    Ask(name, entry);
}

void SampleStore::Ask(const std::string& name, Entry& entry) {
    if (m_threads.empty() || entry.samples || entry.isWanted) return;
    entry.isWanted = true;
    ++m_making;
    const std::lock_guard lock(m_mutex);
    m_asked.push_back(name);
    m_isAsked.notify_one();
}

void SampleStore::Leave(const std::string& name) {
    const auto found = m_entries.find(name);
    if (found != m_entries.end() && --found->second.users <= 0) found->second.samples.reset();
}

std::shared_ptr<const SoundSamples> SampleStore::Find(const std::string& name) const {
    const auto found = m_entries.find(name);
    return found == m_entries.end() ? nullptr : found->second.samples;
}

void SampleStore::Collect() {
    if (m_making == 0) return;
    std::vector<Made> made;
    {
        const std::lock_guard lock(m_mutex);
        made.swap(m_made);
    }
    for (auto& [name, samples, error] : made) {
        if (!error.empty()) LogError("The sound " + name + " could not be made: " + error); // its events are silent
        Entry& entry = m_entries[name];
        entry.isWanted = false;
        --m_making;
        if (entry.users > 0) entry.samples = std::make_shared<const SoundSamples>(std::move(samples));
    }
}

void SampleStore::Wait() {
    for (Collect(); m_making > 0; Collect()) {
        std::unique_lock lock(m_mutex);
        m_isMade.wait(lock, [this] { return !m_made.empty(); });
    }
}

void SampleStore::Work(const std::stop_token& stop) {
    for (;;) {
        std::string name;
        {
            std::unique_lock lock(m_mutex);
            if (!m_isAsked.wait(lock, stop, [this] { return !m_asked.empty(); })) return;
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
