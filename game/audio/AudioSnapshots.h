#pragma once
#include <string>

struct AudioSnapshots {
    std::string GamePause = "snapshot:/Menu_Pause";
    std::string Lesson = "snapshot:/Lesson"; // all hold their breath but Horn
};
