#pragma once
#include "Response.h"

namespace OzyX {

// A plain GET of an absolute address: static files, the server clock. A reply without a status counts as 200.
class PublicEventRequest {
public:
    PublicEventRequest& SetURL(const std::string& address) { return url = address, *this; }
    void Execute(Callback callback, int retryCount);

private:
    std::string url;
};

} // namespace OzyX
