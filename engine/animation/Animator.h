#pragma once
// Clips, a state machine that plays them, and timelines.
#include "engine/core/Component.h"
#include "engine/core/Maths.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace engine {

// Keyed local poses by the name of the node below the animated object ("Hips/Chest/ArmL").
struct Clip {
    struct Track {
        std::string node;
        std::vector<float> times;
        std::vector<Pose> poses;
    };
    struct Call { // calls a method that HANDLERS lists of a component beside the animator, or of any above
        float time;
        std::string method;
    };
    std::string name;
    float seconds = 1;
    bool isLooping = false;
    std::vector<Track> tracks;
    std::vector<Call> calls; // one at the end comes even if no node is found
};
using ClipRef = std::shared_ptr<const Clip>;

class Animator;

struct StateInfo {
    std::string name, tag;
    int layer = 0;
    float normalisedTime = 0; // with whole cycles: 2.4 is the third pass
    bool isLooping = false;
};

// Code that goes with a state. Errors are caught here; the animation goes on.
class StateBehaviour {
public:
    virtual ~StateBehaviour() = default;
    virtual void OnStateEnter(Animator&, const StateInfo&) {}
    virtual void OnStateUpdate(Animator&, const StateInfo&) {} // from the frame after the entry on
    virtual void OnStateExit(Animator&, const StateInfo&) {}
};

struct Controller {
    struct Condition {
        std::string parameter;
        enum class Is { True, False, Above, Below, Triggered } is = Is::True;
        float value = 0;
    };
    struct Transition {
        std::string to;
        std::vector<Condition> conditions;
        float exitTime = -1; // normalised; below 0 = at once
        float blend = 0.15f; // seconds
    };
    struct State {
        std::string name, tag;
        std::string slot; // the clip played, which ReplaceClip may exchange
        float speed = 1;
        std::vector<Transition> transitions;
        std::vector<std::function<std::shared_ptr<StateBehaviour>()>> behaviours;
    };
    std::string first;
    std::vector<State> states;
    std::vector<Transition> fromAny;
    std::map<std::string, ClipRef> clips; // by slot
};
using ControllerRef = std::shared_ptr<const Controller>;

class Animator : public Component {
public:
    void SetController(ControllerRef controller); // none freezes the pose
    const ControllerRef& GetController() const { return m_controller; }
    void SetBool(const std::string& name, bool value);
    bool GetBool(const std::string& name) const;
    void SetFloat(const std::string& name, float value); // "animSpeed" scales the speed
    float GetFloat(const std::string& name) const;
    void SetTrigger(const std::string& name); // stays set until a transition uses it
    void ResetTrigger(const std::string& name);
    // Default pose and state, without exits.
    void Rebind();
    void ReplaceClip(const std::string& slot, ClipRef clip);
    void Play(const std::string& state, float blend = 0); // exits the present state
    StateInfo GetState() const;
    bool IsInTransition() const;
    void Advance(float seconds); // the engine's, once a frame while enabled

    void OnEnable() override;
    void OnDisable() override;

private:
    struct Running;
    std::shared_ptr<Running> m_running;
    ControllerRef m_controller;
    std::map<std::string, float> m_values;
    std::map<std::string, bool> m_triggers;
    std::map<std::string, ClipRef> m_replaced;
};

} // namespace engine
