#pragma once
// The power rating that the game advises, by trophy count.
#include "StaticFile.h"

#include <vector>

namespace ApiResponse {

struct Recom_Data { // for counts between the bounds, the bounds themselves excluded
    int min_trophy = 0;
    int max_trophy = 0;
    int recommended_pw = 0;
    FIELDS(min_trophy, max_trophy, recommended_pw)
};

using JsonRecommendedPower = StaticFile<std::vector<Recom_Data>>;

} // namespace ApiResponse
