#pragma once
// Timelines: several things moved, switched, heard and looked at along one time.
#include "Animator.h"

#include <functional>

namespace engine {

class Timeline : public Component {
public:
    enum class Wrap { Hold, Loop, Once };
    // One output, found by its stream's name and bound to an object after each play; the camera's is "camera".
    struct Track {
        std::string stream;
        std::vector<float> times;
        std::vector<Pose> poses;                          // moves and turns
        std::vector<std::pair<float, bool>> switches;     // activates and hides
        std::vector<std::pair<float, std::string>> animations; // states of the object's Animator
        std::vector<std::pair<float, std::string>> sounds;     // event paths
        std::vector<std::pair<float, std::string>> cameras;    // names of virtual cameras below the timeline
        std::vector<std::pair<float, std::string>> signals;    // methods of components on the bound object
    };
    std::vector<Track> m_tracks;
    float m_duration = 1;
    Wrap m_wrap = Wrap::Hold;
    bool m_playsOnEnable = false;

    void Play();
    void Stop();
    bool IsPlaying() const { return m_isPlaying; }
    float GetTime() const { return m_time; }
    void SetTime(float seconds) { m_time = seconds; }
    void Evaluate(); // applies the present time without playing
    void Bind(const std::string& stream, Object* object);
    Object* GetBinding(const std::string& stream) const;
    Event<> m_onEnd;
    void Advance(float seconds);

    void OnEnable() override;
    void OnDisable() override;

private:
    void Apply(float from, float to);
    std::map<std::string, Ref<Object>> m_bindings;
    float m_time = 0;
    bool m_isPlaying = false;
};

} // namespace engine
