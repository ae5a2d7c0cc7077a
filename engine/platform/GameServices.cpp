/*
 * Plays the part of a game service on the local machine. What can be earned comes from a JSON file
 * read once per process; what the player has earned is kept apart from it as one JSON text in the
 * preferences, and the getters join the two. A change reads that text, alters it and writes it
 * back, so no progress is held in memory between calls. The result of a sign-in arrives later,
 * through AnswerLater.
 */
#include "GameServices.h"

#include "StandIn.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/PerRun.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Settings.h"

#include <algorithm>

namespace engine {

namespace {

constexpr const char* Stored = "GameServices";

struct GameServicesSettings {
    ServiceAnswer answer = ServiceAnswer::Accept;
    float seconds = 0;
    FIELDS(answer, seconds)
};

struct Offer {
    std::vector<GameServices::Achievement> achievements;
    std::vector<GameServices::Leaderboard> leaderboards;
    FIELDS(achievements, leaderboards)
};

const Offer& GetOffer() {
    static const Offer offer = [] {
        const std::string file = GameFolder() + "assets/gameservices.json";
        std::string error;
        const auto read = FromJson<Offer>(ReadFile(file), &error, UnknownKeys::Refuse);
        if (!read) LogError(file + ": " + error);
        // A file that cannot be parsed is logged once and leaves an empty offer, so that AddSteps
        // then refuses every achievement.
        return read.value_or(Offer{});
    }();
    return offer;
}

struct Progress {
    bool hasSignedOut = false;
    Table<int> steps;
    Table<std::int64_t> scores;
    FIELDS(hasSignedOut, steps, scores)
};

Progress ReadProgress() { return FromJson<Progress>(Preferences::Get().GetText(Stored)).value_or(Progress{}); }

template <class Change>
void ChangeProgress(Change change) {
    Progress progress = ReadProgress();
    change(progress);
    Preferences::Get().SetText(Stored, ToJson(progress));
}

} // namespace

GameServices& GameServices::Get() { return OfThisRun<GameServices>(); }

void GameServices::SignIn(bool isAskedFor, std::function<void(bool)> onAnswer) {
    const auto settings = LoadSettings<GameServicesSettings>("GameServices");
    AnswerLater(settings.seconds, [this, isAskedFor, answer = settings.answer, onAnswer = std::move(onAnswer)] {
        // The stored sign-out is looked up when the answer comes, not at the call. After a
        // sign-out an unasked attempt still calls onAnswer, with false. Once signed in, a later
        // refusal changes nothing.
        const bool isWanted = isAskedFor || !ReadProgress().hasSignedOut;
        m_isSignedIn = m_isSignedIn || (isWanted && answer == ServiceAnswer::Accept);
        if (m_isSignedIn) ChangeProgress([](Progress& progress) { progress.hasSignedOut = false; });
        onAnswer(m_isSignedIn);
    });
}

void GameServices::SignOut() {
    m_isSignedIn = false;
    ChangeProgress([](Progress& progress) { progress.hasSignedOut = true; });
}

void GameServices::AddSteps(const std::string& achievement, int steps) {
    const auto known = std::ranges::find(GetOffer().achievements, achievement, &Achievement::id);
    if (known == GetOffer().achievements.end()) return LogOnce("The game services know no achievement " + achievement);
    ChangeProgress([&](Progress& progress) {
        int& done = progress.steps[achievement];
        // Stops at what the achievement takes: 8 of 10 and 5 more gives 10. Unlock relies on this
        // cut.
        done = std::min(done + steps, known->steps);
    });
}

void GameServices::Unlock(const std::string& achievement) {
    // Enough for achievements of up to a million steps, as AddSteps cuts the surplus.
    constexpr int All = 1'000'000;
    AddSteps(achievement, All);
}

void GameServices::Report(const std::string& leaderboard, std::int64_t score) {
    ChangeProgress([&](Progress& progress) {
        std::int64_t& best = progress.scores[leaderboard];
        best = std::max(best, score);
    });
}

std::vector<GameServices::Achievement> GameServices::GetAchievements() const {
    const Progress progress = ReadProgress();
    std::vector<Achievement> achievements = GetOffer().achievements;
    for (Achievement& each : achievements)
        if (const int* done = progress.steps.Find(each.id)) each.done = *done;
    return achievements;
}

std::vector<GameServices::Leaderboard> GameServices::GetLeaderboards() const {
    const Progress progress = ReadProgress();
    std::vector<Leaderboard> boards = GetOffer().leaderboards;
    for (Leaderboard& board : boards) {
        if (const std::int64_t* own = progress.scores.Find(board.id)) board.scores.push_back({"", *own});
        // The player's score is added last and the sort is stable, so a tie leaves him behind:
        // with others at 50 and 30, his 50 comes second.
        std::ranges::stable_sort(board.scores, std::greater{}, &Score::score);
    }
    return boards;
}

} // namespace engine
