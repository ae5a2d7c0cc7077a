// State machines, clips and timelines: what fights, popups and cut scenes rely on.
#include "engine/animation/Animator.h"
#include "engine/animation/Posing.h"
#include "engine/animation/Timeline.h"
#include "engine/core/Fields.h"
#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/graphics/Camera.h"

#include <gtest/gtest.h>

#include <glm/geometric.hpp>

using namespace engine;

namespace {

// Runs an Animator and a Timeline through whole world frames and compares what happened with an
// expected text. Calls from clips reach Hearer and callbacks from states reach Watcher; both
// append to this one string, so the order of its words is the order of events. Frame hands the
// string over and leaves it empty, so an expectation covers what was logged since the Frame
// before. The fixture builds a rider with one bone and a three-state controller for the tests, and
// Height reads the bone to check the pose.
std::string s_log;

class Hearer : public Component {
public:
    void Hit() { s_log += "hit "; }
    void Say(const std::string& text) { s_log += text + " "; }
    HANDLERS(Hit, Say)
};
REGISTER_COMPONENT(Hearer)

// Logs its state's callbacks, and can run a function in them.
class Watcher : public StateBehaviour {
public:
    // Shared by all Watchers, because the controller makes them and a test has no instance to
    // reach. It outlives a test, so the fixture clears it.
    static inline std::function<void(Animator&, const std::string&)> s_do;
    // Logs before it runs s_do, so the callback is in the log even if the function throws or
    // destroys the animator's object.
    void Note(Animator& animator, const StateInfo& info, const std::string& what) {
        s_log += info.name + "." + what + " ";
        if (s_do) s_do(animator, info.name + "." + what);
    }
    void OnStateEnter(Animator& animator, const StateInfo& info) override { Note(animator, info, "enter"); }
    void OnStateUpdate(Animator& animator, const StateInfo& info) override { Note(animator, info, "update"); }
    void OnStateExit(Animator& animator, const StateInfo& info) override { Note(animator, info, "exit"); }
};

ClipRef MakeClip(float height, bool isLooping, std::vector<Clip::Call> calls = {}) {
    const std::vector<Pose> poses = {{}, {.position = {0, height, 0}}};
    return std::make_shared<Clip>(
        Clip{"clip", 1, isLooping, {{"Hips", {0, 1}, poses}, {"Missing/Bone", {0, 1}, poses}}, std::move(calls)});
}

class AnimationTest : public testing::Test {
protected:
    // The bone is put at 5 after the Animator was added but before it gets its controller. This is
    // the rest height that Lean has to show later.
    AnimationTest() {
        s_log.clear();
        Watcher::s_do = {};
        m_world.m_animate = AdvanceAnimations;
        // Lets the long frames of the tests, such as 1.2 seconds, pass in one step.
        m_world.m_mostFrameSeconds = 10;
        // Errors land in the same log, so an unexpected one breaks the comparison of the text.
        m_world.m_onError = [](const std::string& error) { s_log += "[" + error + "] "; };
        m_object->Add<Hearer>();
        m_hips->m_local.position.y = 5;
        m_animator->SetController(std::make_shared<Controller>(m_controller));
    }
    std::string Frame(double seconds = 0.25) {
        m_world.Frame(seconds);
        m_world.EndFrame();
        return std::exchange(s_log, {});
    }
    float Height() const { return m_hips->m_local.position.y; }

    using Is = Controller::Condition::Is;
    // Stands before m_controller, whose initialiser copies it; members are initialised in the
    // order of their declaration.
    const std::vector<std::function<std::shared_ptr<StateBehaviour>()>> m_watch = {
        [] { return std::make_shared<Watcher>(); }};
    // Punch goes back to Idle without a condition once its time reaches 1, blending for half a
    // second. The changes in fromAny have neither an end to wait for nor a blend. Lean names a
    // clip that is not in the list, so it has no pose of its own.
    Controller m_controller = {.first = "Idle",
                               .states = {{"Idle", "Calm", "idle", 1, {}, m_watch},
                                          {"Punch", "ImpactSection", "punch", 1, {{"Idle", {}, 1, 0.5f}}, m_watch},
                                          {"Lean", "", "none", 1, {{"Idle", {{"lean", Is::False}}}}, m_watch}},
                               .fromAny = {{"Punch", {{"punch", Is::Triggered}, {"ready", Is::True}}, -1, 0},
                                           {"Lean", {{"lean", Is::True}}, -1, 0}},
                               .clips = {{"idle", MakeClip(8, true, {{0, "Say(start)"}, {1, "Say(end)"}})},
                                         {"punch", MakeClip(4, false, {{0.5f, "Hit"}, {1, "Say(out)"}})}}};
    // The world comes before the references below it, which are made from it.
    World m_world;
    Ref<Object> m_object = &m_world.NewObject("Rider");
    Object* m_hips = &m_world.NewObject("Hips", m_object);
    Ref<Animator> m_animator = &m_object->Add<Animator>();
};

TEST_F(AnimationTest, StatesFollowTriggersAndFlags) {
    EXPECT_EQ(Frame(), "Idle.enter ");
    // The first frame enters the state at time 0 without moving on; the call at 0 comes with the
    // next frame, the first that passes time.
    EXPECT_EQ(Height(), 0);
    EXPECT_EQ(Frame(), "start Idle.update ");
    EXPECT_EQ(Height(), 2);
    m_animator->SetTrigger("punch");
    EXPECT_EQ(Frame(), "Idle.update "); // the trigger waits for the other condition
    m_animator->SetBool("ready", true);
    // Idle is at 0.75 here, so its call at 1 does not come. The old state is updated once more
    // before it is left.
    EXPECT_EQ(Frame(), "Idle.update Idle.exit Punch.enter ");
    EXPECT_EQ(m_animator->GetState().tag, "ImpactSection");
    EXPECT_EQ(Frame(0.6), "hit Punch.update ");
    // Punch is now at 1.2: it passes its last call at 1 and leaves in the same frame.
    EXPECT_EQ(Frame(0.6), "out Punch.update Punch.exit Idle.enter ");
    EXPECT_GT(Height(), 0); // blends
    m_animator->SetBool("lean", true);
    EXPECT_EQ(Frame(), "start Idle.update Idle.exit Lean.enter ");
    EXPECT_EQ(Height(), 5);             // a state without a clip shows the rest pose
    EXPECT_EQ(Frame(), "Lean.update "); // a flag does not start its own state again
}

TEST_F(AnimationTest, LoopsCountCyclesAndSpeedScales) {
    Frame();
    m_animator->SetFloat("animSpeed", 2);
    // 1.2 seconds at double speed are 2.4 cycles. The calls at 0 and 1 come in each whole cycle,
    // and the third cycle adds its start; 0.4 of the height 8 is 3.2.
    EXPECT_EQ(Frame(1.2), "start end start end start Idle.update ");
    EXPECT_NEAR(m_animator->GetState().normalisedTime, 2.4f, 1e-4f);
    EXPECT_NEAR(Height(), 3.2f, 1e-4f);
    m_animator->SetFloat("animSpeed", 0);
    EXPECT_EQ(Frame(), "Idle.update ");
    // Disabling keeps the state and its time, while switching the object off and on starts the
    // controller again from 0.
    m_animator->SetEnabled(false);
    EXPECT_EQ(Frame(), "");
    m_animator->SetEnabled(true);
    EXPECT_NEAR(m_animator->GetState().normalisedTime, 2.4f, 1e-4f);
    m_object->SetActive(false);
    m_object->SetActive(true);
    EXPECT_EQ(m_animator->GetState().normalisedTime, 0);
    m_animator->SetController(nullptr);
    // Without a controller the animator must leave the bones alone.
    m_hips->m_local.position.y = 77;
    EXPECT_EQ(Frame(), "");
    EXPECT_EQ(Height(), 77);
    m_animator->SetFloat("animSpeed", 1);
    // The replacement is given while there is no controller and has to hold for the next one: half
    // of 80 is 40, where the controller's own clip would give 4.
    m_animator->ReplaceClip("idle", MakeClip(80, false));
    m_animator->SetController(std::make_shared<Controller>(m_controller));
    Frame();
    Frame(0.5);
    EXPECT_EQ(Height(), 40);
}

// While a state goes on, its reported time must stay below 1, even when adding 0.02 fifty times
// comes so close that rounding could show 1.
TEST_F(AnimationTest, AStateThatGoesOnIsNotToldAsOver) {
    Frame();
    m_animator->Play("Punch");
    for (int i = 0; i < 50; ++i) Frame(0.02); // a second, but for the last bit
    EXPECT_EQ(m_animator->GetState().name, "Punch");
    EXPECT_LT(m_animator->GetState().normalisedTime, 1);
}

TEST_F(AnimationTest, BehavioursMayChangeTheAnimator) {
    struct Case {
        // The expected text covers two frames, parted by a bar, and begins at Punch.exit.
        std::string at, expected;
        std::function<void(Animator&)> action;
    };
    // The exit is the delicate moment, as Idle is about to be entered. A rebind, a missing
    // controller or a destroyed object must cancel that entry, and Play must put Lean in its
    // place. An exception is logged and the change to Idle goes on.
    const Case cases[] = {
        {"Punch.exit", "Punch.exit | Idle.enter ", [](Animator& animator) { animator.Rebind(); }},
        {"Punch.exit", "Punch.exit | ", [](Animator& animator) { animator.SetController(nullptr); }},
        {"Punch.exit", "Punch.exit | ", [](Animator& animator) { World::Get().Destroy(&animator.GetObject()); }},
        {"Punch.exit", "Punch.exit Lean.enter | Lean.update Lean.exit Idle.enter ",
         [](Animator& animator) { animator.Play("Lean"); }},
        {"Punch.exit", "Punch.exit [OnStateExit of engine::Animator on Rider: broken] Idle.enter | start Idle.update ",
         [](Animator&) { throw std::runtime_error("broken"); }},
    };
    // An action may destroy the rider or take its controller, so each case gets a new one. The
    // fixture's m_animator and m_hips still belong to the old rider and are not used here.
    for (const Case& test : cases) {
        Watcher::s_do = {};
        Object& rider = m_world.NewObject("Rider");
        rider.Add<Hearer>();
        const Ref<Animator> animator = &rider.Add<Animator>();
        m_world.Destroy(m_object);
        m_object = &rider;
        animator->SetController(std::make_shared<Controller>(m_controller));
        Frame();
        animator->Play("Punch");
        // Leaves Punch at 0.9, so that the 0.2 below carries it over its end at 1.
        Frame(0.9);
        Watcher::s_do = [&](Animator& one, const std::string& what) {
            if (what == test.at) test.action(one);
        };
        const std::string first = Frame(0.2);
        EXPECT_EQ(first.substr(first.find("Punch.exit")) + "| " + Frame(0.1), test.expected);
    }
}

TEST_F(AnimationTest, TimelinesMoveSwitchAndSignal) {
    Object& stage = m_world.NewObject("Stage");
    Timeline& timeline = stage.Add<Timeline>();
    Object& lamp = m_world.NewObject("Lamp", &stage);
    timeline.m_duration = 2;
    // No object is called hero, so that stream needs Bind, while Lamp is found by its name below
    // the stage. The hero moves 4 in 2 seconds, which is 1 after 0.5 seconds.
    timeline.m_tracks = {{.stream = "hero",
                          .times = {0, 2},
                          .poses = {{}, {.position = {4, 0, 0}}},
                          .animations = {{1, "Lean"}},
                          .signals = {{0, "Say(go)"}, {2, "Hit"}}},
                         {.stream = "Lamp", .switches = {{0, false}, {1.5f, true}}}};
    int ends = 0;
    timeline.m_onEnd.Add(&timeline, [&] { ++ends; });
    Frame();
    timeline.Play();
    timeline.Bind("hero", m_object);
    // The animator has its turn before the timeline's signal.
    EXPECT_EQ(Frame(0.5), "start Idle.update go ");
    EXPECT_EQ(m_object->m_local.position.x, 1);
    EXPECT_FALSE(lamp.IsActive());
    // The time is now exactly 1.5, and a switch at that time already counts.
    Frame(1);
    EXPECT_EQ(m_animator->GetState().name, "Lean");
    EXPECT_TRUE(lamp.IsActive());
    EXPECT_NE(Frame(1).find("hit"), std::string::npos);
    EXPECT_EQ(timeline.GetTime(), 2);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(timeline.IsPlaying());
    // Evaluate shows a time without playing: the hero is halfway, and the lamp is off again
    // because its switch at 1.5 lies ahead.
    timeline.SetTime(1);
    timeline.Evaluate();
    EXPECT_EQ(m_object->m_local.position.x, 2);
    EXPECT_FALSE(lamp.IsActive());
    timeline.m_wrap = Timeline::Wrap::Loop;
    // Play goes on from 1. 1.5 seconds more make 2.5, which passes the signal at the end and the
    // one at the start and leaves 0.5.
    timeline.Play();
    EXPECT_NE(Frame(1.5).find("hit go"), std::string::npos);
    EXPECT_EQ(timeline.GetTime(), 0.5f);
}

TEST_F(AnimationTest, TimelinesChooseTheCamera) {
    Object& eye = m_world.NewObject("Eye");
    eye.Add<Camera>();
    const auto& brain = eye.Add<CameraBrain>();
    const auto& normal = m_world.NewObject("Normal").Add<VirtualCamera>();
    Object& scene = m_world.NewObject("CutScene");
    auto& closeUp = m_world.NewObject("CloseUp", &scene).Add<VirtualCamera>();
    // Ranks the close-up below the normal camera, so it can be live only through the timeline.
    closeUp.m_priority = 0;
    Timeline& timeline = scene.Add<Timeline>();
    timeline.m_tracks = {{.stream = "camera", .cameras = {{0.5f, "CloseUp"}}}};
    // Both rounds reach 0.25, 0.75 and 1.25 seconds, and the last must lie past the end. Once
    // gives the camera back there; Hold keeps it until Stop.
    for (const auto wrap : {Timeline::Wrap::Once, Timeline::Wrap::Hold}) {
        timeline.m_wrap = wrap;
        timeline.Play();
        Frame(0.25);
        EXPECT_EQ(brain.GetLive(), &normal);
        Frame(0.5);
        EXPECT_EQ(brain.GetLive(), &closeUp);
        Frame(0.5);
        EXPECT_EQ(brain.GetLive() == &closeUp, wrap == Timeline::Wrap::Hold);
    }
    timeline.Stop();
    Frame();
    EXPECT_EQ(brain.GetLive(), &normal);
}

TEST(Posing, LimbsKeepTheirLengths) {
    // The aims are two within reach, one far beyond the 1.5 of both bones, one on the root itself,
    // and one nearer than the 0.1 by which the bones differ that also lies along the bend
    // direction.
    for (const Vec3 aim : {Vec3(1, 0, 0), Vec3(0.2f, -0.9f, 0.3f), Vec3(9, 9, 9), Vec3(0, 0, 0), Vec3(0, 0.01f, 0)}) {
        const Reach reach = SolveTwoBones({0, 0, 0}, aim, {0, 1, 0}, 0.8f, 0.7f);
        EXPECT_NEAR(glm::length(reach.middle), 0.8f, 1e-4f);
        EXPECT_NEAR(glm::length(reach.end - reach.middle), 0.7f, 1e-4f);
    }
    const Reach reach = SolveTwoBones({0, 0, 0}, {1, 0, 0}, {0, 1, 0}, 0.8f, 0.7f);
    // Within reach the end must arrive at the aim, with the joint bent towards the given
    // direction.
    EXPECT_NEAR(glm::length(reach.end - Vec3(1, 0, 0)), 0, 1e-4f);
    EXPECT_GT(reach.middle.y, 0);
}

} // namespace
