// What game code relies on when objects or scenes end while something is still running.
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/network/Http.h"

#include <gtest/gtest.h>

#include <thread>

using namespace engine;

namespace {

std::string s_log;

class Popup : public Component {
public:
    Event<const std::string&> m_onClosed;
    std::string m_title = "a title too long to be kept inside the string";

    void Close() { m_onClosed.Raise(m_title); }
    void CloseItself(const std::string&) {
        GetWorld().Destroy(&GetObject());
        s_log += m_title.substr(0, 7) + " "; // its memory stays until the frame's end
    }
    Routine CloseLater() {
        const std::string kept = m_title;
        co_await NextFrame();
        GetWorld().Destroy(&GetObject());
        s_log += kept.substr(0, 7) + " ";
        co_await NextFrame();
        s_log += "never ";
    }
    void Late() { s_log += "late "; }
    Routine WaitFor(double seconds) {
        co_await Seconds(seconds);
        s_log += "routine ";
    }
};

class Loader : public Popup {
public:
    void OnStart() override {
        // Nobody listens on this port: the reply is an error, and comes on a later frame.
        Http::Get().Send({.address = "http://127.0.0.1:1/"},
                         IfAlive(this, [](const HttpReply&) { s_log += "reply "; }));
        Invoke(&Loader::Late, 0.01);
        StartRoutine(WaitFor(0.01));
    }
};

void Frame(World& world) {
    Http::Get().Update();
    world.Frame(0.02);
    world.EndFrame();
}

TEST(Contract, AnObjectMayEndInItsOwnEventAndRoutine) {
    World world;
    s_log.clear();
    const Ref<Popup> first = &world.NewObject("first").Add<Popup>(), second = &world.NewObject("second").Add<Popup>();
    first->m_onClosed.Add(first.Get(), &Popup::CloseItself);
    first->m_onClosed.Add(second.Get(), [](const std::string& title) { s_log += "heard " + title.substr(0, 7) + " "; });
    first->Close();
    second->StartRoutine(second->CloseLater());
    EXPECT_FALSE(first);
    for (int i = 0; i < 3; ++i) Frame(world);
    EXPECT_FALSE(second);
    EXPECT_EQ(s_log, "a title heard a title a title ");
}

TEST(Contract, ALeftSceneHearsNothingMore) {
    World world;
    s_log.clear();
    Part loading, next;
    loading.Child("Loader").Add<Loader>();
    DefineTemplate("Scenes/Loading", loading);
    DefineTemplate("Scenes/Next", next);
    world.LoadScene("Loading");
    Frame(world);
    world.LoadScene("Next");
    world.Frame(0.02);
    bool hasAnswer = false;
    Http::Get().Send({.address = "http://127.0.0.1:1/"},
                     [&](const HttpReply& reply) { hasAnswer = reply.status == 0 && !reply.error.empty(); });
    for (int i = 0; i < 500 && !hasAnswer; ++i) Frame(world), std::this_thread::sleep_for(std::chrono::milliseconds(5));
    EXPECT_TRUE(hasAnswer); // sent after the scene's own request, so that reply has arrived, too
    Frame(world);
    EXPECT_EQ(s_log, "");
}

TEST(Contract, SceneChangesLeaveNothingBehind) {
    World world;
    Part scene;
    for (int i = 0; i < 20; ++i)
        scene.Child("Popup").Add<Popup>([](Popup& popup) { popup.m_onClosed.Add(&popup, &Popup::CloseItself); });
    DefineTemplate("Scenes/Full", scene);
    const auto change = [&] {
        world.LoadScene("Full");
        Frame(world);
        auto* popup = world.FindFirst<Popup>();
        popup->Invoke(&Popup::Late, 1e6);
        popup->StartRoutine(popup->WaitFor(1e6));
        Frame(world);
    };
    for (int i = 0; i < 3; ++i) change();
    const std::size_t slots = Life::s_generations->size(); // the most that ever lived at the same time
    for (int i = 0; i < 100; ++i) change();
    EXPECT_EQ(Life::s_generations->size(), slots);
}

} // namespace
