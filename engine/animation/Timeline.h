#pragma once
// Timelines: movements, switches, sounds, cameras and calls on one time axis.
#include "Animator.h"

#include <functional>

namespace engine {

class CameraBrain;

class Timeline : public Animated {
public:
    enum class Wrap { Hold, Loop, Once };
    // What happens to one object, which is found by the stream's name: see Bind. "camera" is the main camera.
    struct Track {
        std::string stream{};
        std::vector<float> times{};
        std::vector<Pose> poses{};                               // moves and turns
        std::vector<std::pair<float, bool>> switches{};          // activates and hides
        std::vector<std::pair<float, std::string>> animations{}; // states of the object's Animator
        std::vector<std::pair<float, std::string>> sounds{};     // event paths
        std::vector<std::pair<float, std::string>> cameras{};    // names of virtual cameras below the timeline
        std::vector<std::pair<float, std::string>> signals{};    // methods of components on the bound object
    };
    std::vector<Track> m_tracks; // keys of each kind in order of time
    float m_duration = 1;
    Wrap m_wrap = Wrap::Hold;
    bool m_playsOnEnable = false;

    void Play(); // from the present time, or anew after the end
    void Stop(); // ends its sounds and gives the camera back
    bool IsPlaying() const { return m_isPlaying; }
    float GetTime() const { return m_time; }
    void SetTime(float seconds);
    void Evaluate(); // applies the present time without playing
    // Without a binding the camera's stream uses the main camera, all others the object of that name below the
    // timeline.
    void Bind(const std::string& stream, Object* object);
    Object* GetBinding(const std::string& stream) const;
    Event<> m_onEnd; // a loop does not raise it

    void Advance(float seconds) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Apply(float from, float to, bool isPlaying);
    Object* FindOutput(const std::string& stream) const;
    void ApplyTrack(const Track& track, Object& object, float from, float to);
    void ChooseCamera(Object& output, const std::string& name);
    std::map<std::string, Ref<Object>> m_bindings;
    std::vector<std::uint64_t> m_sounds;
    Ref<CameraBrain> m_brain; // the one that shows a camera of this timeline
    float m_time = 0;
    float m_applied = -1; // keys up to here have had their effect
    bool m_isPlaying = false;
};

} // namespace engine
