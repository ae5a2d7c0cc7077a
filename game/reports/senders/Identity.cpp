#include "Identity.h"

#include "engine/platform/Device.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/ServerSidePlayerPref.h"
#include "service/Database.h"

std::string ReportedPlayer() {
    const std::string id = ServerSidePlayerPref::pInstance().GetString(AnalyticsHandlerHelper::PLAYERPREF_OZY_ID);
    return id.empty() ? id : service::PublicId(id);
}

const std::string& ReportedDevice() {
    static const std::string id = service::PublicId(engine::GetDevice().id);
    return id;
}
