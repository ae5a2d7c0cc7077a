#pragma once
#include "Response.h"

namespace OzyX {

// The profile of this player or another.
class UserProfileRequest {
public:
    UserProfileRequest& SetOtherPlayerId(const std::string& id) { return otherPlayerId = id, *this; }
    UserProfileRequest& ExcludeInventory() { return shouldIncludeInventory = false, *this; }
    void Execute(Callback callback) const;

private:
    std::string otherPlayerId;
    bool shouldIncludeInventory = true;
};

} // namespace OzyX
