#pragma once
#include "engine/core/Names.h"

namespace OzyX {

// Moments by which certain files must be there: each has a list of them, and is reported once they are.
NAMED_ENUM(FileDownloadCheckPoint, eBeforeLaunchCheckPoint = 0, eGameLaunchCheckPoint = 1, eEventModeCheckPoint = 2,
           eLegendaryModeCheckPoint = 3, eBallPhysicsCheckPoint = 4, ePvpModeCheckpoint = 5, eLobbyModeCheckpoint = 6,
           eSeasonCheckPoint = 7)

} // namespace OzyX
