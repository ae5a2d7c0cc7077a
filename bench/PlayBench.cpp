// What the whole game costs, in processor time, on which other programs have little effect: a race without pictures,
// home and race at each quality, the longest frame of the menus' main thread, and memory over many changes of scene.
//     xvfb-run -s "-screen 0 1280x720x24" build/bench/PlayBench [race] [reports] [quality] [hitches] [memory]
// A number from 0 to 5 after "quality" measures that level alone.
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/network/Http.h"
#include "engine/platform/Application.h"
#include "engine/platform/Device.h"
#include "engine/storage/Files.h"
#include "game/Game.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/ozyx/OzyXSetting.h"
#include "game/progression/CharacterManager.h"
#include "game/race/AllVehicleManager.h"
#include "game/shell/scenes/SceneController.h"
#include "game/shell/screens/ScreenController.h"
#include "game/shell/settings/QualityIdentifier.h"
#include "service/LocalService.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <span>
#include <thread>
#include <unistd.h>

using namespace engine;

namespace {

constexpr double FrameSeconds = 0.02;

double MainThreadSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

class Play {
public:
    Play(const std::string& scene, bool isHeadless, std::vector<std::pair<std::string, std::string>> others = {},
         float size = 1)
        : m_application(MakeOptions(isHeadless, std::move(others), size)), m_backend(ConnectBackend("")) {
        World::Get().LoadScene(scene);
    }
    void Step(double seconds = FrameSeconds) {
        if (!m_application.Step(seconds)) std::exit(1); // the window was closed
    }
    void Run(int frames) {
        for (int i = 0; i < frames; ++i) Step();
    }
    // Steps in real time, which the server needs to answer.
    template <class Condition>
    void Await(Condition condition) {
        using Clock = std::chrono::steady_clock;
        for (auto last = Clock::now(); !condition();) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            const auto now = Clock::now();
            Step(std::chrono::duration<double>(now - std::exchange(last, now)).count());
        }
    }
    // Until the sounds of a first start are made.
    void AwaitQuiet() {
        constexpr std::chrono::duration<double> Nap{0.25};
        for (double busy = 1; busy > Nap.count() / 2;) {
            Step();
            const double start = GetProcessorSeconds();
            std::this_thread::sleep_for(Nap);
            busy = GetProcessorSeconds() - start;
        }
    }
    // Milliseconds of a clock a frame, in the best of some rounds: other programs only ever add to it.
    double Measure(double (*clock)(), int rounds, int frames) {
        double least = 1e9;
        for (int i = 0; i < rounds; ++i) {
            const double start = clock();
            Run(frames);
            least = std::min(least, (clock() - start) * 1000 / frames);
        }
        return least;
    }

private:
    Options MakeOptions(bool isHeadless, std::vector<std::pair<std::string, std::string>> others, float size) {
        Options options;
        options.width = static_cast<int>(1280 * size);
        options.height = static_cast<int>(720 * size);
        options.isHeadless = isHeadless;
        options.isAsFast = true;
        options.seed = 1;
        options.dataFolder = m_folder.path;
        options.others = std::move(others);
        OzyX::OzyXSetting::Instance().productionHost.clear(); // left by the Play before
        return options;
    }
    struct Folder { // destroyed last: sounds are still being written into it
        std::string path =
            (std::filesystem::temp_directory_path() / ("grindlap-bench" + std::to_string(getpid()))).string() + "/";
        Folder() { std::filesystem::remove_all(path); }
        ~Folder() {
            std::error_code error;
            std::filesystem::remove_all(path, error);
        }
    } m_folder;
    Application m_application;
    std::unique_ptr<service::Service> m_backend;
};

bool IsHome() {
    const auto& screens = ScreenController::Instance;
    const UIScreen* home = screens ? screens->GetScreen(eScreens::HomeScreen) : nullptr;
    return home && home->GetObject().IsActive() && !World::Get().IsSceneLoaded("LoadingScene") &&
           !CharacterManager::Instance().OwnedSuperStars().empty();
}
bool IsRacing() {
    const AllVehicleManager* race = AllVehicleManager::SharedInstance();
    return race && race->m_gamePlayState == GAMEPLAYSTATE::eRACE;
}

void MeasureRace() {
    constexpr int Riders = 6;
    for (const char* track : {"arena", "desert_day", "desert_mines", "desert_night"}) {
        Play play("QuickRace", true, {{"race", track}, {"autopilot", "good"}, {"laps", "9"}});
        play.Await(&IsRacing);
        play.Run(200);
        std::printf("%-12s a race of six without pictures: %.1f us a bike and step\n", track,
                    play.Measure(&MainThreadSeconds, 60, 50) * 1000 / Riders);
    }
}

// What is reported at the end of a race, and what it adds to the frames in which it leaves.
void MeasureReports() {
    Play play("GameInitScene", true);
    play.Await(&IsHome);
    for (const char* button : {"HomeScreen/Play", "Multiplayer", "Quick"}) {
        Input::Get().Press(button);
        play.Run(100);
    }
    play.Await(&IsRacing);
    play.Run(100);
    AllVehicleManager& race = *AllVehicleManager::SharedInstance();
    double burst = 1e9, longest = 1e9;
    for (int round = 0; round < 10; ++round) {
        const double start = MainThreadSeconds();
        AnalyticsCommonData before;
        AnalyticsHandlerHelper::Race_End(race, &before);
        AnalyticsHandlerHelper::Race_End_Details(race, &before);
        AnalyticsHandlerHelper::Race_Action_Details(race, &before);
        AnalyticsHandlerHelper::Race_End_Result_Details(race, &before);
        AnalyticsHandlerHelper::Opp_Superstar_Class(race, &before);
        AnalyticsHandlerHelper::Race_End_Reward(&before);
        burst = std::min(burst, MainThreadSeconds() - start);
        double most = 0;
        for (int frame = 0; frame < 50; ++frame) {
            const double head = MainThreadSeconds();
            Http::Get().Update();
            most = std::max(most, MainThreadSeconds() - head);
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        longest = std::min(longest, most);
    }
    std::printf("six events at a race's end: %.2f ms, and up to %.2f ms of a later frame\n", burst * 1000,
                longest * 1000);
}

std::string s_level; // to measure alone

void MeasureQuality() {
    std::puts("processor ms a frame on all cores, at 1280x720");
    std::puts("quality   home   race");
    for (int level = QualityControl::QualityIdentifier::Lowest; level <= QualityControl::QualityIdentifier::Highest;
         ++level) {
        const std::pair<std::string, std::string> quality{"quality", std::to_string(level)};
        if (!s_level.empty() && s_level != quality.second) continue;
        double home = 0, race = 0;
        {
            Play play("GameInitScene", false, {quality});
            play.Await(&IsHome);
            play.AwaitQuiet();
            play.Run(40);
            home = play.Measure(&GetProcessorSeconds, 40, 4);
        }
        {
            Play play("QuickRace", false, {quality, {"race", "arena"}, {"autopilot", "good"}});
            play.AwaitQuiet();
            play.Await(&IsRacing);
            play.Run(20);
            race = play.Measure(&GetProcessorSeconds, 40, 4);
        }
        std::printf("%d       %6.1f %6.1f\n", level, home, race);
    }
}

// Whatever a screen loads, builds and lays out, for the first time and again; then the way to a race.
void MeasureHitches() {
    Play play("GameInitScene", false, {{"quality", "0"}}, 0.5f);
    play.Await(&IsHome);
    constexpr eScreens screens[] = {eScreens::HomeScreen,
                                    eScreens::StoreScreen,
                                    eScreens::SuperstarRoasterScreen,
                                    eScreens::SuperstarScreen,
                                    eScreens::SuperstarTrainingScreen,
                                    eScreens::InventoryScreen,
                                    eScreens::PlayerProfileScreen,
                                    eScreens::LeagueScreen,
                                    eScreens::SeasonChallengesScreen,
                                    eScreens::InboxScreen,
                                    eScreens::DailyLoginRewardScreen,
                                    eScreens::LootBoxScreen,
                                    eScreens::CampaignModeScreen,
                                    eScreens::CampaignSelectScreen,
                                    eScreens::PVPScreen,
                                    eScreens::PVPUnRankedModesScreen,
                                    eScreens::PVPRankedModesScreen,
                                    eScreens::HomeScreen};
    double longest = 0;
    const auto step = [&] {
        const double start = MainThreadSeconds();
        play.Step();
        longest = std::max(longest, MainThreadSeconds() - start);
    };
    const auto tell = [&longest](const char* when, const std::string& what) {
        std::printf("%-6s %-28s %5.0f\n", when, what.c_str(), std::exchange(longest, 0) * 1000);
    };
    const auto watch = [&](int frames) {
        for (int i = 0; i < frames; ++i) step();
    };
    std::puts("longest frame of the main thread, ms");
    for (const char* round : {"first", "again"}) {
        for (const eScreens screen : screens) {
            SceneController::Instance->ShowScreen(eScenes::MainMenu, screen);
            watch(45);
            tell(round, ToName(screen));
        }
        watch(600);
        tell(round, "home, drawing ahead");
    }
    for (const char* button : {"HomeScreen/Play", "Multiplayer", "Quick"}) {
        Input::Get().Press(button);
        watch(100);
        tell("press", button);
    }
    while (!IsRacing()) std::this_thread::sleep_for(std::chrono::milliseconds(2)), step();
    tell("load", "a race, behind its screen");
    watch(250);
    tell("first", "seconds of the race");
}

double ReadMegabytes() {
    std::ifstream file("/proc/self/statm");
    double all = 0, resident = 0;
    file >> all >> resident;
    return resident * static_cast<double>(sysconf(_SC_PAGESIZE)) / (1024 * 1024);
}

void MeasureMemory() {
    Play play("GameInitScene", false, {{"quality", "0"}}, 0.5f);
    play.Await(&IsHome);
    std::puts("megabytes at home after so many changes between home and the tracks");
    constexpr eScenes tracks[] = {eScenes::Arena2, eScenes::Desert1, eScenes::Desert2, eScenes::SprintLevel2_Night};
    for (int change = 0; change <= 50; change += 2) {
        if (change % 10 == 0) std::printf("%2d  %5.0f\n", change, ReadMegabytes());
        const std::string track = ToName(tracks[change / 2 % std::size(tracks)]);
        World::Get().LoadScene(track, true);
        play.Run(10);
        World::Get().UnloadScene(track);
        SceneController::Instance->LoadScene(eScenes::MainMenu, eScreens::HomeScreen);
        play.Run(50);
        play.Await(&IsHome);
    }
}

} // namespace

int main(int count, char** words) {
    DefineGame();
    for (const std::string word : std::span(words, count).subspan(1))
        if (word.size() == 1) s_level = word;
    const std::pair<const char*, void (*)()> parts[] = {{"race", &MeasureRace},
                                                        {"reports", &MeasureReports},
                                                        {"quality", &MeasureQuality},
                                                        {"hitches", &MeasureHitches},
                                                        {"memory", &MeasureMemory}};
    for (const auto& [name, measure] : parts)
        if (count == 1 || std::find(words + 1, words + count, std::string(name)) != words + count) measure();
}
