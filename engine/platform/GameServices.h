#pragma once
// Stands in for a platform's game services: sign-in, achievements and leaderboards. The player's progress is kept in
// the preferences, and assets/gameservices.json lists what there is. A port puts the real services in its place.
#include "engine/core/Fields.h"

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace engine {

class GameServices {
public:
    struct Achievement {
        std::string id, name, description; // the latter two are terms
        std::string icon;
        int steps = 1; // that it takes
        int each = 1;  // that the game reports at a time
        int done = 0;
        FIELDS(id, name, description, icon, steps, each)
    };
    struct Score {
        std::string name; // the player's own is empty
        std::int64_t score = 0;
        FIELDS(name, score)
    };
    struct Leaderboard {
        std::string id, name; // a term
        std::vector<Score> scores;
        FIELDS(id, name, scores)
    };

    static GameServices& Get();

    // Unasked it does nothing once the player has signed out.
    void SignIn(bool isAskedFor, std::function<void(bool)> onAnswer);
    void SignOut();
    bool IsSignedIn() const { return m_isSignedIn; }

    void AddSteps(const std::string& achievement, int steps);
    void Unlock(const std::string& achievement);
    void Report(const std::string& leaderboard, std::int64_t score); // the best one counts
    std::vector<Achievement> GetAchievements() const;
    std::vector<Leaderboard> GetLeaderboards() const; // the best first

    std::string m_defaultLeaderboard;
    // Show them. Set by the game, as no platform would.
    std::function<void()> m_showAchievements;
    std::function<void(const std::string& leaderboard)> m_showLeaderboards;

private:
    bool m_isSignedIn = false;
};

} // namespace engine
