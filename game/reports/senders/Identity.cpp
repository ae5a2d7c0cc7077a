#include "Identity.h"

#include "engine/platform/Device.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/ServerSidePlayerPref.h"
#include "game/records/PublicId.h"

std::string ReportedPlayer() {
    const std::string id = ServerSidePlayerPref::pInstance().GetString(AnalyticsHandlerHelper::PLAYERPREF_OZY_ID);
    return id.empty() ? id : PublicId(id);
}

const std::string& ReportedDevice() {
    static const std::string id = PublicId(engine::GetDevice().id);
    return id;
}
