#pragma once
// Animation clips and the state machine that plays them.
#include "Animated.h"
#include "engine/core/Maths.h"

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

namespace engine {

// Keyed local poses by the path of the node below the animated object ("Hips/Chest/ArmL"); "." is that object.
struct Clip {
    struct Track {
        std::string node{};
        std::vector<float> times{};
        std::vector<Pose> poses{};
    };
    // Calls a method listed in HANDLERS, "Hit" or "Hit(2)", of a component on the animator's object or above it.
    struct Call {
        float time;
        std::string method{};
    };
    std::string name{};
    float seconds = 1;
    bool isLooping = false;
    std::vector<Track> tracks{}; // nodes that the model lacks are skipped
    std::vector<Call> calls{};
};
using ClipRef = std::shared_ptr<const Clip>;
Pose SamplePoses(const std::vector<float>& times, const std::vector<Pose>& poses, float time); // held beyond the ends

class Animator;

struct StateInfo {
    std::string name{}, tag{};
    int layer = 0;
    float normalisedTime = 0; // with whole cycles: 2.4 is the third pass
    bool isLooping = false;
};

// Code that runs with a state. Its errors are logged and the animation goes on.
class StateBehaviour {
public:
    virtual ~StateBehaviour() = default;
    virtual void OnStateEnter(Animator&, const StateInfo&) {}
    virtual void OnStateUpdate(Animator&, const StateInfo&) {} // from the frame after the entry on
    virtual void OnStateExit(Animator&, const StateInfo&) {}
};

struct Controller {
    struct Condition {
        std::string parameter{};
        enum class Is { True, False, Above, Below, Triggered } is = Is::True;
        float value = 0;
    };
    struct Transition {
        std::string to{};
        std::vector<Condition> conditions{};
        float exitTime = -1; // normalised; below 0 = at once
        float blend = 0.15f; // seconds
    };
    struct State {
        std::string name{}, tag{};
        std::string slot{}; // the clip played, which ReplaceClip may exchange
        float speed = 1;
        std::vector<Transition> transitions{};
        std::vector<std::function<std::shared_ptr<StateBehaviour>()>> behaviours{};
    };
    std::string first{};
    std::vector<State> states{};
    std::vector<Transition> fromAny{};
    std::map<std::string, ClipRef> clips{}; // by slot
};
using ControllerRef = std::shared_ptr<const Controller>;

class Animator : public Animated {
public:
    void SetController(ControllerRef controller); // starts from its first state; null freezes the pose
    void SetBool(const std::string& name, bool value);
    bool GetBool(const std::string& name) const;
    void SetFloat(const std::string& name, float value); // "animSpeed" scales the speed
    float GetFloat(const std::string& name) const;
    void SetTrigger(const std::string& name); // stays set until a transition uses it
    void ResetTrigger(const std::string& name);
    // Back to the default pose and first state, without exits. Bools and floats stay, triggers do not.
    void Rebind();
    void ReplaceClip(const std::string& slot, ClipRef clip); // null restores the controller's own
    void Play(const std::string& state, float blend = 0);    // exits the present state
    StateInfo GetState() const;

    void Advance(float seconds) override;
    void OnDisable() override; // starts anew if its object was deactivated; disabled alone it only pauses

private:
    struct Running;
    Running& GetRunning();
    void Enter(const Controller::State& state, float blend);
    void BindClip();
    void MakeCalls();
    void Proceed(float seconds);
    float GetSpeed() const;
    float SecondsAfter(float part) const;
    bool TakeTransition(const std::vector<Controller::Transition>& transitions, bool isFromAny);
    bool IsMet(const Controller::Condition& condition) const;
    void WritePose(float seconds);

    std::shared_ptr<Running> m_running;
    ControllerRef m_controller;
    std::map<std::string, float> m_values; // flags are 0 and 1
    std::set<std::string> m_triggers;
    std::map<std::string, ClipRef> m_replaced;
};

} // namespace engine
