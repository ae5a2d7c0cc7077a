#pragma once
#include "Response.h"
#include "engine/core/Component.h"
#include "engine/core/DateTime.h"

namespace OzyX {

// Sets the library's clock by the server's. A failure changes nothing and is told to nobody.
class ServerTimeSyncRequest : public engine::Component {
public:
    static constexpr const char* Path = "/v2/play/ozy-admin/currentTime";
    struct Data {
        std::int64_t timestamp = 0;
        engine::DateTime time_str;
        FIELDS(timestamp, time_str)
    };
    struct Root : BaseResponseData {
        Data data;
        MORE_FIELDS(BaseResponseData, data)
    };

    void Execute(Callback onResponse);
};

} // namespace OzyX
