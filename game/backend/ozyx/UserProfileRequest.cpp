/*
 * Asks for a profile through the GetProfile event, with a User-id header only when another
 * player's id was set.
 */
#include "UserProfileRequest.h"

#include "EventRequest.h"

namespace OzyX {

void UserProfileRequest::Execute(Callback callback) const {
    EventRequest request;
    request.SetEventKey("GetProfile").SetEventQueryParams({{"with_inventory", shouldIncludeInventory}});
    if (!otherPlayerId.empty()) request.SetCustomHeader({{"User-id", otherPlayerId}});
    request.Execute(std::move(callback), 0);
}

} // namespace OzyX
