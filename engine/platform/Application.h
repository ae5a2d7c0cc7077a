#pragma once
// The main loop, and the options of the command line.
#include "engine/core/Event.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

struct Options {
    bool isHeadless = false; // no window, no sound
    bool isAsFast = false;   // game time is not tied to the clock
    double pictures = 0;     // then: frames a second of game time; 0 = one a physics step
    double seconds = 0;      // quit after so much game time; 0 = never
    std::optional<std::uint64_t> seed;
    std::string picture; // what the window shows is saved here before quitting
    std::string dataFolder, server;
    int width = 1280, height = 720;
    std::vector<std::pair<std::string, std::string>> others; // the game's own: {"race", "arena"}
    std::string Find(const std::string& name, const std::string& otherwise = {}) const;
    bool Has(const std::string& name) const;
};
// Throws with one clear sentence for a value that cannot be.
Options ReadOptions(int count, char** words);

class World;
// Connects a world to animations and the log: the application's own, and those that tests step by hand.
void WireWorld(World& world);

// Opens services and window, runs frames until the game quits, and closes everything again.
class Application {
public:
    explicit Application(Options options);
    ~Application();
    static Application* Current(); // none in tests that step the world by hand

    int Run(const std::string& firstScene);
    bool Step(double realSeconds);             // one frame with drawing; false once it should end
    void Quit(int code = 0);                   // after this frame; waits up to two seconds for answers
    void SavePicture(const std::string& file); // at this frame's end
    const Options& GetOptions() const;

private:
    struct Inner;
    std::unique_ptr<Inner> m_inner;
};

} // namespace engine
