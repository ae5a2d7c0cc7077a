#pragma once
// How much a device can do at first sight, from 0 to 5. How its pictures come decides the rest: see QualitySetting.
#include <string_view>

namespace QualityControl {

class QualityIdentifier {
public:
    static constexpr int Lowest = 0, Highest = 5;
    static inline int QualityLevel = Highest; // at the moment

    static int GetFirstLevel(); // of this device
    // By the name of a phone's graphics chip; none for others, which say nothing of their speed.
    static int GetChipLevel(std::string_view graphics, int memoryMegabytes);
    static constexpr int Unknown = -1;
};

} // namespace QualityControl
