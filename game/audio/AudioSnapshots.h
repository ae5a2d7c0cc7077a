#pragma once
#include <string>

struct AudioSnapshots {
    std::string GamePause = "snapshot:/Menu_Pause";
    std::string Lesson = "snapshot:/Lesson"; // lowers bikes and music while Horn speaks
};
