#pragma once
// The statistics of each race mode: those that the screens after a race show, and those that the server stores.
#include <string>
#include <vector>

class Vehicle;
class VehicleUpdater;
enum class RACE_MODE : int;
struct Score;

struct RaceFigure {
    const char* term; // key of its title
    float (*read)(const VehicleUpdater& racer);
    bool isTime = false;

    std::string Write(float value) const;
    std::string Describe(const Vehicle& racer) const; // the value, "riding" or "gave up"
};

using RaceFigures = std::vector<RaceFigure>;
const RaceFigures& GetGameOverFigures(RACE_MODE mode); // the player's own race
const RaceFigures& GetResultFigures(RACE_MODE mode);   // of every racer; none for modes that have no such list
Score GetUserScore(RACE_MODE mode, const VehicleUpdater& player);
std::string GetRankSuffix(int rank); // "st", as the language writes it
