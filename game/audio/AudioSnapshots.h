#pragma once
#include <string>

struct AudioSnapshots {
    std::string GamePause = "snapshot:/Menu_Pause";
};
