#pragma once
// The samples in memory: made on other threads when they are needed, freed when nothing needs them.
#include "Sound.h"

#include <condition_variable>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <thread>

namespace engine {

class SampleStore {
public:
    using Source = std::function<SoundSamples(const std::string& name)>;
    ~SampleStore() { Stop(); }

    void SetSource(Source source) { m_source = std::move(source); }
    void Start(); // before this nothing is made
    void Stop();

    void Add(const std::string& name, SoundSamples samples); // never freed
    void Need(const std::string& name);                      // each call needs a Leave
    void Leave(const std::string& name);
    void MakeAhead(const std::string& name); // low priority; for a source that caches its samples
    std::shared_ptr<const SoundSamples> Find(const std::string& name) const; // none as long as it is being made
    bool IsLoading() const;                                                  // something that is needed
    bool IsMaking() const;                                                   // anything
    void Collect();                                                          // takes over what the threads have made
    void Wait(double mostSeconds);

private:
    struct Entry {
        int users = 0;
        bool isWanted = false; // queued or being made
        std::shared_ptr<const SoundSamples> samples;
    };
    struct Made {
        std::string name;
        SoundSamples samples;
        std::string error;
    };
    void Ask(const std::string& name, Entry& entry);
    void Work(const std::stop_token& stop);

    Source m_source;
    std::map<std::string, Entry> m_entries;

    std::mutex m_mutex; // guards the members below
    std::condition_variable_any m_isAsked, m_isMade;
    std::deque<std::string> m_asked;
    std::vector<Made> m_made;
    std::vector<std::jthread> m_threads;
};

} // namespace engine
