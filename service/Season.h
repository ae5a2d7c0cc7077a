#pragma once
#include "Account.h"
#include "game/leagues/SeasonProgression.h"

namespace service {

FetchUsersSeasonProgressionData DescribeSeason(const Account& account);

} // namespace service
