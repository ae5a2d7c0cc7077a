#include "Application.h"

#include "CrashReporter.h"
#include "Device.h"
#include "Reminders.h"
#include "engine/animation/Animated.h"
#include "engine/audio/Audio.h"
#include "engine/core/Log.h"
#include "engine/core/Maths.h"
#include "engine/core/World.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Stage.h"
#include "engine/input/Input.h"
#include "engine/interface/Painter.h"
#include "engine/interface/Tween.h"
#include "engine/network/Http.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"

#include <malloc.h>

#include <chrono>
#include <thread>

namespace engine {

namespace {
using Clock = std::chrono::steady_clock;
constexpr std::chrono::duration<double> ShortestFrame{1 / 60.0};
constexpr double FrameWithoutClock = 0.02; // one physics step, so that runs repeat exactly
constexpr double PatienceWhenQuitting = 2;

Application* s_current = nullptr;

double SecondsSince(Clock::time_point start) { return std::chrono::duration<double>(Clock::now() - start).count(); }
} // namespace

struct Application::Inner {
    Options options;
    std::unique_ptr<Stage> stage;
    std::unique_ptr<World> world;
    std::string picture; // wanted at this frame's end
    bool isEnding = false;
    int code = 0;
    Vec3 ear{0}; // where the main camera was

    void HearMainCamera() {
        const Camera* camera = Camera::Main();
        if (!camera) return;
        const Pose pose = camera->GetObject().GetDrawnPose();
        const float seconds = world->m_frameSeconds;
        const Vec3 way = pose.position - ear;
        const bool isCut = seconds <= 0 || glm::length(way) > 200 * seconds; // no Doppler from a jump
        Audio::Get().SetListener(pose, isCut ? Vec3(0) : way / seconds);
        ear = pose.position;
    }
};

Application::Application(Options options) : m_inner(std::make_unique<Inner>()) {
    if (s_current) throw std::logic_error("there is an application already");
    mallopt(M_ARENA_MAX, 2); // else each thread that comes and goes leaves megabytes allocated
    m_inner->options = std::move(options);
    const Options& given = m_inner->options;
    if (!given.dataFolder.empty()) SetDataFolder(given.dataFolder);
    if (given.seed) Random::Seed(*given.seed);
    Preferences::Get().Open(DataFolder() + "preferences.json");
    m_inner->world = std::make_unique<World>();
    WireWorld(*m_inner->world);
    m_inner->world->m_isWatched = !given.isHeadless;
    if (!given.isHeadless) m_inner->stage = std::make_unique<Stage>(GetAppInfo().name, given.width, given.height);
    if (!given.isHeadless) Secrets::UseDesktop(), Reminders::Get().UseDesktop();
    Audio::Get().Open(given.isHeadless);
    s_current = this;
}

Application::~Application() {
    m_inner->world.reset();
    Audio::Get().Close();
    Preferences::Get().Save();
    m_inner->stage.reset();
    s_current = nullptr;
}

Application* Application::Current() { return s_current; }
const Options& Application::GetOptions() const { return m_inner->options; }
void Application::SavePicture(const std::string& file) { m_inner->picture = file; }

void Application::Quit(int code) {
    m_inner->isEnding = true;
    m_inner->code = code;
}

bool Application::Step(double realSeconds) {
    World& world = *m_inner->world;
    Stage* stage = m_inner->stage.get();
    if (stage && !stage->ReadEvents()) Quit(0);
    Http::Get().Update();
    world.Frame(realSeconds);
    const double end = m_inner->options.seconds;
    if (end > 0 && world.m_time >= end) {
        if (!m_inner->options.picture.empty()) m_inner->picture = m_inner->options.picture;
        m_inner->isEnding = true;
    }
    if (stage) {
        LayOutInterface();
        stage->Draw();
        if (!m_inner->picture.empty()) stage->SavePicture(std::exchange(m_inner->picture, {}));
    }
    m_inner->HearMainCamera();
    Audio::Get().Update(world.m_frameSeconds);
    Input::Get().EndFrame();
    world.EndFrame();
    Preferences::Get().SaveSoon();
    Reminders::Get().Update();
    return !m_inner->isEnding;
}

int Application::Run(const std::string& firstScene) {
    const auto load = m_inner->world->LoadScene(firstScene);
    const bool isTied = !m_inner->options.isAsFast;
    auto last = Clock::now();
    const double pictures = m_inner->options.pictures;
    for (double seconds = pictures > 0 ? 1 / pictures : FrameWithoutClock; Step(seconds);) {
        if (!load->isDone) return 1; // the error was logged
        if (!isTied) continue;
        std::this_thread::sleep_until(last + std::chrono::duration_cast<Clock::duration>(ShortestFrame));
        seconds = SecondsSince(last);
        last = Clock::now();
    }
    m_inner->world->TellOfQuitting();
    Preferences::Get().Save();
    const auto start = Clock::now();
    Http::Get().WaitForAll(PatienceWhenQuitting);
    m_inner->world->Quit();
    // The last reports: left halfway, they would keep the service inside the game waiting for 20 s.
    Http::Get().WaitForAll(PatienceWhenQuitting - SecondsSince(start));
    Preferences::Get().Save(); // with what the answers changed
    return m_inner->code;
}

void WireWorld(World& world) {
    world.m_animate = [](float seconds) {
        AdvanceAnimations(seconds);
        Tween::Advance(seconds);
    };
    world.m_onError = [](const std::string& text) {
        LogError(text);
        CrashReporter::ReportUnhandled(text);
    };
}

} // namespace engine
